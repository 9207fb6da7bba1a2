#pragma once

#include "Canvas.h"

#include <map>

/// Draws flat pieces that lie on each other: "trim half 21,-19 23,-11; gold line 3 0,50" is a band and a button.
///   area: the points go around it           line: first half its width; one point is a dot
///   half: they go down its right side       lines: there is another one on the left
///   pair: there is another one on the left
/// Shapes of more than four corners are rounded, except where a point stands twice.
struct Pen {
    Canvas& canvas;
    Point middle;
    float unit;
    float side = 1; // -1 for what looks to the left
    float radius = 0; // of the picture's corners
    std::map<std::string, Paint> outlined, plain = {}; // by the first word of a piece
    float border = std::max(unit * 0.7f, 0.8f);
    float relief = 0.08f; // how much lighter the picture is above, and darker below

    /// `turn` moves them to where a face looks.
    void draw(std::string_view pieces, float turn = 0) const;

private:
    void fill(const std::string& tone, std::vector<Point> points, float width, float turn, float direction) const;
};
