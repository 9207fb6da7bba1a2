/*
 * Reads a small drawing language and fills its pieces in the order they stand, so later ones lie
 * on top. draw cuts the text at semicolons, reads tone, form and points, adds the way back and
 * rounds the outline; fill then moves the points onto the canvas and paints. The way back must be
 * there before the rounding, or the corners at the join would stay sharp.
 */
#include "Pen.h"

#include "Name.h"

#include <sstream>
#include <stdexcept>

/// Cuts the corners off.
static std::vector<Point> rounded(const std::vector<Point>& points)
{
    std::vector<Point> result;
    // Puts two points on each side, at a quarter and at three quarters. A point that stands twice
    // makes a side without length, which gives the same point back and so keeps the corner.
    for (size_t i = 0; i < points.size(); ++i)
        for (const float way : { 0.25f, 0.75f }) {
            const Point from = points[i], to = points[(i + 1) % points.size()];
            result.push_back({ from.x + (to.x - from.x) * way, from.y + (to.y - from.y) * way });
        }
    return result;
}

void Pen::draw(std::string_view pieces, float turn) const
{
    std::istringstream stream { std::string(pieces) };
    for (std::string piece, tone, form; std::getline(stream, piece, ';');) {
        std::istringstream words(piece);
        words >> tone >> form;
        float width = 0;
        if (form.starts_with("line"))
            words >> width;
        std::vector<Point> points;
        char comma;
        for (Point point; words >> point.x >> comma >> point.y;)
            points.push_back(point);
        // "half 0,10 5,20" goes on with -5,20 and 0,10. A line runs back over itself: it has no
        // area and gets its body from the width alone.
        if (form == "half" || width > 0) // the way back: on the left side, or along the line
            for (size_t i = points.size(); i-- > 0;)
                points.push_back({ form == "half" ? -points[i].x : points[i].x, points[i].y });
        if (points.size() > 4)
            points = rounded(rounded(points));
        fill(tone, points, width, turn, side);
        // Turn and side both change their sign, so the two halves move the same way: x = 8 with a
        // turn of 1.5 lands at 9.5 and -6.5.
        if (form == "pair" || form == "lines")
            fill(tone, points, width, -turn, -side);
    }
}

void Pen::fill(const std::string& tone, std::vector<Point> points, float width, float turn, float direction) const
{
    for (Point& point : points)
        point = { middle.x + (point.x + turn) * direction * unit, middle.y + point.y * unit };
    // The larger of the two distances keeps what both shapes share, so no piece gets past the
    // picture's round corners.
    const auto shape = [&, inside = box(canvas, 0, radius)](
                           Point p) { return std::max(inside(p), polygonDistance(p, points) - width * unit); };
    const bool isOutlined = outlined.contains(tone);
    if (!isOutlined && !plain.contains(tone))
        throw std::runtime_error("there is no paint \"" + tone + '"');
    const Paint paint = isOutlined ? outlined.at(tone) : plain.at(tone);
    canvas.fill(shape, paint.lighter(relief), paint.darker(relief), isOutlined ? border : 0);
}
