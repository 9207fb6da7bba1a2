#include "Symbols.h"

#include <cctype>

namespace {

/// The first line with a word of the name counts. Long words are found anywhere in it, short ones only by themselves.
/// A symbol in lower-case letters is one of kDrawings.
constexpr struct {
    const char* symbol;
    std::string_view words;
} kSymbols[] = {
    // Activities
    { "🌱", "chengzhangjijin fund growth" },
    { "🏮", "jieridenglu festival" },
    { "🌠", "xuyuan wish" },
    { "🏷", "zhekou tehui discount sale" },
    { "🗓", "qiandao calendar richang daily everyday" },
    { "🎁", "gift libao fuli haoli youli butie pack packet free" },
    // Currencies and resources
    { "gold", "jinding zijin ingot" },
    { "coin", "tongqian coin coins money" },
    { "jade", "jade jadebi" },
    { "🪵", "muchai mucai wood timber" },
    { "🪨", "shichai shicai stone" },
    { "iron", "tiekuang iron ore" },
    { "💪", "power liliang force shili strength" },
    { "🌾", "liang forage grain food farm harvest supply" },
    { "🎖", "jungong zhangong merit exploit" },
    { "🏅", "rongyu honor honour wuxun" },
    { "🐯", "hufu jhufu" },
    { "🏵", "shengwang prestige" },
    { "🌟", "tianfu talent fortune luck" },
    { "🏆", "zhengba rank ranking win cup contend contest svp" },
    { "⭐", "jifen score interal" },
    { "🧹", "saodang sweep" },
    { "👑", "vip crown king guojun capital peerage shuai tongshuai" },
    // What heroes and troops do
    { "⛏", "caiji gather gathering mine resourcepoint" },
    { "🏃", "chetao retreat leave escape" },
    { "👣", "yidong move march dispatch" },
    { "⛺", "zhaying tunbing camp encamp quarters" },
    { "🐫", "yunshu paoshang zizhong convoy car cart" },
    { "💀", "zhenwang dead death lose" },
    { "🥷", "bandit daofei sneak tou robbery" },
    { "⚡", "speed" },
    { "🌿", "heal salve medicine" },
    { "🧪", "potion flask" },
    // Arms
    { "📖", "bingshu book books manual shu songs page laws" },
    { "helmet", "soldier soldiers troop bing bingxian helmet jia" },
    { "🏹", "gong bow archer arrows range" },
    { "🛡", "dun shield shields defence defense guard fang kang jushou" },
    { "spear", "ge ji spear lance" },
    { "🗡", "wuqi weapon sword blade sabre po" },
    { "armour", "fangju armor armour coat plate" },
    { "🐎", "zuoqi horse rider riders" },
    { "⚔", "attack fight fighting jingong versus drill" },
    { "🦉", "moulue wit" },
    { "🚩", "formation banner deployed target tactics" },
    // The screens
    { "📯", "horn notify notice gonggao" },
    { "✉", "mail letter system" },
    { "🎟", "ticket" },
    { "📜", "junling admin token scroll order official junshou" },
    { "🤝", "juntuan guild league alliance help friend zhiyou" },
    { "🔨", "build builder jianshe forge" },
    { "📐", "tech research scholar" },
    { "🔒", "lock" },
    { "⏳", "time clock wait" },
    { "💬", "chat" },
    { "🛒", "shop market shangcheng bigou buy" },
    { "🎒", "bag" },
    { "🗺", "map" },
    { "⚙", "set setting settings" },
    { "🎉", "activity" },
    { "🎴", "card draw" },
    { "🍂", "season settlement" },
    { "🏠", "home" },
    { "⚖", "exchange duihuan trade sell judge" },
    { "💰", "recharge chong income res purse" },
    { "🔍", "search" },
    { "🔄", "refresh reset" },
    { "⚠", "warning" },
    { "🔊", "voice sound" },
    { "🎵", "music" },
    { "🔥", "fire skill" },
    { "✨", "exp level" },
    { "🌙", "moon" },
    { "🧩", "piece" },
    { "💎", "gem" },
    { "📍", "self place" },
    { "👆", "hand" },
    // What many names begin with counts last.
    { "🎁", "award reward" },
    { "chest", "box chest" },
    { "⚔", "battle war" },
    { "📋", "task info" },
    { "helmet", "hero" },
    { "🏯", "city cheng wall walls" },
    { "🏛", "country nation" },
};

const Paint kSteel = Paint::hex(0xc3ced9);
const Paint kWood = Paint::hex(0x9a6a3c);

/// Draws outlined shapes in a square whose sides go from 0 to 100.
struct Pen {
    Canvas& canvas;
    Point center;
    float size;

    Point at(Point point) const
    {
        return { center.x + (point.x - 50) * size / 100, center.y + (point.y - 50) * size / 100 };
    }
    void draw(auto shape, Paint paint) const
    {
        canvas.fill([&](Point p) { return shape(p) - std::max(size * 0.025f, 0.8f); }, kInk);
        canvas.fill(shape, paint.lighter(0.2f), paint.darker(0.1f));
    }
    void area(std::vector<Point> corners, Paint paint) const
    {
        for (Point& corner : corners)
            corner = at(corner);
        draw([&](Point p) { return polygonDistance(p, corners); }, paint);
    }
    void stroke(Point from, Point to, float radius, Paint paint) const
    {
        draw([&](Point p) { return segmentDistance(p, at(from), at(to), radius * size / 100); }, paint);
    }
    void disc(Point middle, float radius, Paint paint) const { stroke(middle, middle, radius, paint); }
    void block(Point from, Point to, Paint paint) const
    {
        area({ from, { to.x, from.y }, to, { from.x, to.y } }, paint);
    }
};

void drawBars(const Pen& pen, Paint metal)
{
    for (const auto [x, y] : { Point { 27, 84 }, Point { 73, 84 }, Point { 50, 52 } }) {
        pen.area({ { x - 23, y }, { x - 17, y - 22 }, { x + 17, y - 22 }, { x + 23, y } }, metal);
        pen.area(
            { { x - 17, y - 22 }, { x - 12, y - 32 }, { x + 12, y - 32 }, { x + 17, y - 22 } }, metal.lighter(0.45f));
    }
}

void drawCoin(const Pen& pen)
{
    pen.disc({ 50, 50 }, 44, Paint::hex(0xd98a45));
    pen.disc({ 50, 50 }, 33, Paint::hex(0xc2712f));
    pen.block({ 40, 40 }, { 60, 60 }, kInk);
}

void drawJade(const Pen& pen)
{
    pen.draw([&](Point p) { return std::abs(circleDistance(p, pen.center, pen.size * 0.29f)) - pen.size * 0.15f; },
        Paint::hex(0x4fc48a));
}

void drawHelmet(const Pen& pen)
{
    pen.stroke({ 50, 12 }, { 50, 26 }, 8, Paint::hex(0xd0463a));
    pen.area(
        { { 18, 56 }, { 82, 56 }, { 90, 92 }, { 66, 92 }, { 64, 66 }, { 36, 66 }, { 34, 92 }, { 10, 92 } }, kSteel);
    pen.area({ { 18, 58 }, { 21, 41 }, { 33, 28 }, { 50, 23 }, { 67, 28 }, { 79, 41 }, { 82, 58 } }, kSteel);
    pen.stroke({ 18, 59 }, { 82, 59 }, 5, kGold);
}

void drawSpear(const Pen& pen)
{
    pen.stroke({ 10, 90 }, { 64, 36 }, 4, kWood);
    pen.area({ { 94, 6 }, { 80, 40 }, { 60, 40 }, { 60, 20 } }, kSteel);
    pen.stroke({ 52, 36 }, { 64, 48 }, 4, Paint::hex(0xd0463a));
}

void drawArmour(const Pen& pen)
{
    pen.area({ { 32, 12 }, { 50, 24 }, { 68, 12 }, { 94, 26 }, { 86, 48 }, { 74, 44 }, { 70, 66 }, { 78, 92 },
                 { 22, 92 }, { 30, 66 }, { 26, 44 }, { 14, 48 }, { 6, 26 } },
        kSteel);
    pen.stroke({ 30, 68 }, { 70, 68 }, 4, kWood);
    pen.disc({ 50, 44 }, 9, kGold);
}

void drawChest(const Pen& pen, Paint wood, bool isOpen, bool isFull)
{
    if (isOpen)
        pen.area({ { 18, 10 }, { 82, 10 }, { 90, 50 }, { 10, 50 } }, wood.darker(0.5f));
    else
        pen.area({ { 8, 50 }, { 12, 30 }, { 22, 20 }, { 78, 20 }, { 88, 30 }, { 92, 50 } }, wood.lighter(0.1f));
    if (isOpen && isFull)
        for (const float x : { 28.0f, 72.0f, 50.0f })
            pen.disc({ x, x == 50 ? 42.0f : 48.0f }, 14, Paint::hex(0xffd23e));
    pen.block({ 8, 50 }, { 92, 88 }, wood);
    for (const float x : { 20.0f, 72.0f })
        pen.block({ x, isOpen ? 50.0f : 21.0f }, { x + 8, 88 }, kGold);
    pen.block({ 43, isOpen ? 50.0f : 42.0f }, { 57, 62 }, kGold);
}

constexpr struct {
    std::string_view name;
    void (*draw)(const Pen& pen);
} kDrawings[] = {
    { "gold", [](const Pen& pen) { drawBars(pen, Paint::hex(0xf5bd1f)); } },
    { "iron", [](const Pen& pen) { drawBars(pen, Paint::hex(0x74879e)); } },
    { "coin", &drawCoin },
    { "jade", &drawJade },
    { "helmet", &drawHelmet },
    { "spear", &drawSpear },
    { "armour", &drawArmour },
    { "chest", [](const Pen& pen) { drawChest(pen, kWood, false, false); } },
};

/// The letter of a quality, such as "A+", or the number of a step.
std::string findMark(const Name& name)
{
    for (const std::string_view quality : { "quality_", "frame_" })
        if (const size_t at = name.whole.find(quality); at != std::string::npos) {
            const std::string letters = name.whole.substr(at + quality.size());
            const std::string rank = letters.substr(0, letters.find('_'));
            if (rank.size() == 1 || rank.ends_with('+'))
                return static_cast<char>(std::toupper(rank[0])) + rank.substr(1);
        }
    if (name.number.empty())
        return {};
    if (name.hasAny("vip", "v") && !name.has("gift"))
        return "V" + name.number;
    return name.hasAny("num", "shiqi", "ranking", "advance", "combo") ? name.number : std::string();
}

} // namespace

std::string findSymbol(const Name& name)
{
    if (!name.text.empty())
        return name.text;
    if (std::string mark = findMark(name); !mark.empty())
        return mark;
    if (name.has("ka") && name.has("qi"))
        return "🐎"; // riders, not the country
    for (const auto& [symbol, words] : kSymbols)
        for (std::string_view rest = words; !rest.empty();) {
            const std::string_view word = rest.substr(0, rest.find(' '));
            if (word.size() > 4 ? name.contains(word) : name.has(word))
                return symbol;
            rest.remove_prefix(std::min(word.size() + 1, rest.size()));
        }
    std::string emblem;
    Paint color;
    findCountry(name, emblem, color);
    return emblem;
}

std::string chooseSymbol(const Name& name)
{
    constexpr const char* kThings[] = { "🗡", "🛡", "💎", "📜", "🧪", "🔥", "🔱", "🏺", "🗝", "🔔", "⚡", "🍀" };
    const std::string symbol = findSymbol(name);
    return symbol.empty() ? kThings[(name.hash >> 11) % std::size(kThings)] : symbol;
}

void drawSymbol(Canvas& canvas, std::string_view symbol, Point center, float size)
{
    for (const auto& [name, draw] : kDrawings)
        if (name == symbol)
            return draw({ canvas, center, size });
    if (!canvas.pictogram(symbol, center, size))
        canvas.fitText(symbol, center, { size * 1.1f, size * 0.95f }, kParchment);
}

void paintChest(Canvas& canvas, const Name& name)
{
    constexpr uint32_t kWoods[] = { 0x9a6a3c, 0x9a6a3c, 0x5f7c99, 0x4d8a5a, 0x8557b5, 0xb63c32 }; // by its number
    const size_t digit = name.whole.find_first_of("0123456789");
    Paint wood = Paint::hex(kWoods[digit == std::string::npos ? 0 : (name.whole[digit] - '0') % std::size(kWoods)]);
    findColor(name, wood);
    const bool isEmpty = name.hasAny("empty", "finish", "recieved", "received", "kong");
    const Pen pen { canvas, canvas.middle(), canvas.side() };
    drawChest(pen, isEmpty ? wood.darker(0.25f) : wood, isEmpty || name.has("open"), !isEmpty);
}
