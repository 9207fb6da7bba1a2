/*
 * Turns a path, and what a list says about the picture, into a finished canvas. paint makes a Name
 * of them, takes the first row of kKinds that fits, opens a canvas in the asked or the usual size
 * and hands both to the row's painter. Greying comes last, as it works on what is drawn already. A
 * new kind needs a row, and its place in the table matters.
 */
#include "Painter.h"

#include "Battle.h"
#include "Icons.h"
#include "Map.h"
#include "People.h"
#include "Portrait.h"
#include "Scenes.h"
#include "Town.h"
#include "Widgets.h"

#include <stdexcept>

namespace {

/// The first line that fits a name counts: its words, a part of it, or its folder.
constexpr struct Kind {
    // Special rows must stand above general ones, because words of more than four letters match
    // inside others: battlefield would fall to field, and front_arrow to arrow. The last row is
    // taken when no other fits.
    std::string_view words;
    void (*paint)(Canvas& canvas, const Name& name);
    int width, height; // unless somebody tells them
} kKinds[] = {
    // The battle, the city and the maps
    { "fx", &paintBattleEffect, 160, 160 },
    { "sword/ spear/ rider/ archer/ manorsoldiers/", &paintSoldier, 96, 96 },
    { "standard", &paintStandard, 64, 64 },
    { "battlefield", &paintBattlefield, 1700, 800 },
    { "idle run walk", &paintFigure, 96, 96 },
    { "part", &paintPuppetPart, 40, 60 },
    { "zc building", &paintTownBuilding, 200, 170 },
    { "btn_build4", &paintMapCity, 390, 280 },
    { "btn_build2", &paintMapCity, 310, 222 },
    { "btn_build", &paintMapCity, 182, 130 },
    { "yard", &paintCityYard, 1334, 750 },
    { "land", &paintLand, 280, 200 },
    { "bound", &paintBorderDash, 80, 72 },
    { "gather_line", &paintGatherDash, 28, 6 },
    { "front_arrow", &paintFrontArrow, 170, 76 },
    { "front_blade", &paintFrontBlade, 52, 140 },
    { "wagon", &paintWagon, 96, 72 },
    { "bubble", &paintBubble, 128, 128 },
    { "scene", &paintScene, 1334, 750 },
    { "terrain", &paintTerrain, 1334, 750 },
    { "city", &paintScenery, 160, 130 },
    // Texts
    { "words", &paintWords, 200, 44 },
    { "digits", &paintDigits, 300, 40 },
    { "gs_img_txt", &paintStory, 820, 400 },
    { "loading_text", &paintWaiting, 140, 24 },
    { "loading_ring", &paintSpinner, 72, 72 },
    // Widgets
    { "close", &paintClose, 60, 60 },
    { "btn button", &paintButton, 180, 60 },
    { "dot point icon_tip tip_number", &paintDot, 26, 26 },
    { "slot item_img_bg", &paintSlot, 92, 92 },
    { "inset", &paintInset, 40, 40 },
    { "piece", &paintPiece, 88, 88 },
    { "shadow", &paintShadow, 80, 40 },
    { "mask", &paintMask, 64, 64 },
    { "flag selectcountry nation_country", &paintFlag, 60, 72 },
    { "ball", &paintBall, 44, 44 },
    { "bar", &paintBar, 300, 20 },
    { "star", &paintStar, 32, 32 },
    { "effects/ dust loginaccounteffect/", &paintEffect, 128, 128 },
    { "arrow", &paintArrow, 40, 40 },
    { "tree", &paintTree, 100, 100 },
    { "meadow", &paintMeadow, 520, 300 },
    { "street", &paintStreet, 96, 96 },
    { "pond", &paintPond, 300, 190 },
    { "drill", &paintDrillGround, 320, 200 },
    { "field", &paintField, 150, 84 },
    { "manor/ hammer heal", &paintScenery, 100, 100 },
    { "check", &paintCheck, 40, 40 },
    { "add", &paintPlus, 40, 40 },
    { "glow light", &paintGlow, 128, 128 },
    { "line", &paintLine, 400, 4 },
    { "frame", &paintFrame, 100, 100 },
    { "panel bg ribbon", &paintPanel, 160, 100 },
    // Things and people
    { "portrait head herocirclehead/ herorectangehead/", &paintPortrait, 100, 100 },
    { "chest box", &paintChest, 80, 80 },
    { "medal", &paintMedal, 56, 56 },
    { "symbol ty_res_", &paintSymbol, 64, 64 },
    { "icon", &paintIcon, 100, 100 },
    { "", &paintIcon, 80, 80 },
};

} // namespace

Canvas paint(const std::string& path, const Picture& picture)
{
    Name name(path);
    // What a list tells replaces the words, the number and the folder of the path. File and hash
    // stay the path's own, so two pictures told the same can still differ.
    if (!picture.shows.empty()) {
        Name told(picture.shows + "."); // what follows the last dot is no part of a name
        told.file = name.file;
        told.hash = name.hash;
        name = std::move(told);
    }
    name.text = picture.text;
    const std::string first = picture.shows.substr(0, picture.shows.find(' ')); // it tells the kind
    // Only the first word chooses the kind. For "medal star" the whole name would fit the star
    // row, which stands above medal; this way star is left to paintMedal.
    const Name asked = first.empty() ? name : Name(first);
    const Kind& kind = choose(kKinds, asked);
    // A path that fits no row becomes an icon, but an unknown kind in a list stops the work.
    if (!first.empty() && kind.words.empty())
        throw std::runtime_error("there is no kind \"" + first + '"');
    // Each side falls back by itself: a flag asked for with 120 by 0 becomes 120 by 72.
    Canvas canvas(picture.width > 0 ? picture.width : kind.width, picture.height > 0 ? picture.height : kind.height);
    kind.paint(canvas, name);
    if (name.has("disabled"))
        canvas.turnGrey();
    return canvas;
}
