#include "Painter.h"

#include <cctype>
#include <iterator>
#include <set>
#include <utility>

namespace {

const Paint kNight = Paint::hex(0x14213a);
const Paint kBlue = Paint::hex(0x2b4a78);
const Paint kGold = Paint::hex(0xe6bd62);
const Paint kBronze = Paint::hex(0x8a6530);
const Paint kParchment = Paint::hex(0xf0e4c6);
const Paint kInk = Paint::hex(0x2a2118);
const Paint kNothing { 0, 0, 0, 0 };

// --- What a name says

struct Word {
    const char* word;
    const char* text;
};

constexpr std::pair<const char*, uint32_t> kColors[] = {
    { "green", 0x4d9a48 },
    { "lv", 0x4d9a48 },
    { "lu", 0x4d9a48 },
    { "ally", 0x4d9a48 },
    { "blue", 0x3b74b9 },
    { "lan", 0x3b74b9 },
    { "self", 0x3b74b9 },
    { "cyan", 0x3aa0a5 },
    { "purple", 0x8557b5 },
    { "zi", 0x8557b5 },
    { "gold", 0xd9a437 },
    { "jin", 0xd9a437 },
    { "yellow", 0xd9a437 },
    { "orange", 0xd8802c },
    { "cheng", 0xd8802c },
    { "red", 0xb63c32 },
    { "hong", 0xb63c32 },
    { "enemy", 0xb63c32 },
    { "di", 0xb63c32 },
    { "tong", 0xa9713f },
    { "tie", 0x6d7683 },
    { "gray", 0x8a929c },
    { "grey", 0x8a929c },
    { "hui", 0x8a929c },
    { "yin", 0xb4bfca },
    { "white", 0xe8e8e8 },
    { "black", 0x20242c },
};

/// The countries have a sign and a colour each, on every flag.
constexpr struct {
    const char* word;
    const char* sign;
    uint32_t color;
} kCountries[] = {
    { "qin", "秦", 0x3a3f4d },
    { "chu", "楚", 0xb4492f },
    { "qi", "齐", 0x7d55a5 },
    { "yan", "燕", 0x3670ad },
    { "zhao", "赵", 0xc27a2b },
    { "wei", "魏", 0xa83a50 },
    { "han", "韩", 0x4a9152 },
    { "zhou", "周", 0xcda13a },
    { "yue", "越", 0x2f9290 },
    { "man", "蛮", 0x6d5a44 },
    { "wu", "吴", 0x4c6fb0 },
};

/// Signs of icons. Long words are found anywhere in the name, short ones only by themselves.
constexpr Word kSigns[] = {
    { "jinding", "金" },
    { "tongqian", "钱" },
    { "coin", "钱" },
    { "jade", "玉" },
    { "liang", "粮" },
    { "forage", "粮" },
    { "grain", "粮" },
    { "food", "粮" },
    { "muchai", "木" },
    { "mucai", "木" },
    { "wood", "木" },
    { "shichai", "石" },
    { "shicai", "石" },
    { "stone", "石" },
    { "tiekuang", "铁" },
    { "iron", "铁" },
    { "junling", "令" },
    { "jungong", "功" },
    { "merit", "功" },
    { "exploit", "功" },
    { "rongyu", "荣" },
    { "honor", "荣" },
    { "shengwang", "望" },
    { "prestige", "望" },
    { "wuxun", "勋" },
    { "hufu", "符" },
    { "jifen", "分" },
    { "score", "分" },
    { "juntuan", "盟" },
    { "guild", "盟" },
    { "league", "盟" },
    { "saodang", "扫" },
    { "tianfu", "赋" },
    { "soldier", "兵" },
    { "troop", "兵" },
    { "bing", "兵" },
    { "gong", "弓" },
    { "dun", "盾" },
    { "ge", "戈" },
    { "ji", "戟" },
    { "wuqi", "武" },
    { "weapon", "剑" },
    { "sword", "剑" },
    { "fangju", "甲" },
    { "armor", "甲" },
    { "jia", "甲" },
    { "zuoqi", "马" },
    { "horse", "马" },
    { "book", "书" },
    { "attack", "攻" },
    { "defence", "守" },
    { "fang", "守" },
    { "sneak", "袭" },
    { "fight", "战" },
    { "mail", "信" },
    { "system", "讯" },
    { "res", "资" },
    { "win", "胜" },
    { "lose", "败" },
    { "build", "建" },
    { "tech", "技" },
    { "lock", "锁" },
    { "time", "时" },
    { "clock", "时" },
    { "help", "助" },
    { "chat", "聊" },
    { "shop", "店" },
    { "market", "市" },
    { "bag", "包" },
    { "map", "图" },
    { "rank", "榜" },
    { "friend", "友" },
    { "set", "设" },
    { "activity", "活" },
    { "gift", "礼" },
    { "libao", "礼" },
    { "card", "卡" },
    { "draw", "募" },
    { "season", "季" },
    { "home", "家" },
    { "notice", "告" },
    { "gonggao", "告" },
    { "exchange", "换" },
    { "duihuan", "换" },
    { "recharge", "充" },
    { "chong", "充" },
    { "qiandao", "签" },
    { "peerage", "爵" },
    { "official", "官" },
    { "convoy", "镖" },
    { "car", "车" },
    { "bandit", "匪" },
    { "search", "寻" },
    { "power", "力" },
    { "liliang", "力" },
    { "moulue", "谋" },
    { "tongshuai", "统" },
    { "speed", "速" },
    { "refresh", "刷" },
    { "reset", "重" },
    { "info", "详" },
    { "voice", "音" },
    { "sound", "音" },
    { "music", "乐" },
    { "fire", "火" },
    { "skill", "技" },
    { "exp", "经" },
    { "level", "级" },
    { "vip", "V" },
    { "moon", "月" },
    { "jianshe", "建" },
    { "caiji", "采" },
    { "zhaying", "营" },
    { "yunshu", "运" },
    { "paoshang", "商" },
    // What many names begin with counts last.
    { "award", "奖" },
    { "box", "箱" },
    { "battle", "战" },
    { "task", "任" },
    { "hero", "将" },
    { "city", "城" },
    { "cheng", "城" },
    { "war", "征" },
    { "country", "国" },
    { "nation", "国" },
};

struct Name {
    explicit Name(const std::string& text)
    {
        const size_t slash = text.rfind('/');
        const std::string base = text.substr(slash + 1, text.rfind('.') - slash - 1);
        std::string word;
        const auto end = [this, &word] {
            if (!word.empty())
                words.insert(word);
            word.clear();
        };
        for (size_t i = 0; i < base.size(); ++i) {
            const auto letter = static_cast<unsigned char>(base[i]);
            const bool begins = std::isupper(letter) && i > 0 && std::islower(static_cast<unsigned char>(base[i - 1]));
            if (begins || !std::isalpha(letter))
                end();
            if (std::isalpha(letter))
                word += static_cast<char>(std::tolower(letter));
            whole += static_cast<char>(std::tolower(letter));
        }
        end();
        size_t digits = base.size();
        while (digits > 0 && std::isdigit(static_cast<unsigned char>(base[digits - 1])))
            --digits;
        number = base.substr(digits);
        folder = text.substr(0, slash == std::string::npos ? 0 : slash);
        std::transform(folder.begin(), folder.end(), folder.begin(), [](unsigned char c) { return std::tolower(c); });
        for (const char letter : text)
            hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    }

    bool has(std::string_view word) const { return words.contains(word); }
    template <class... Words> bool hasAny(Words... all) const { return (has(all) || ...); }
    bool contains(std::string_view part) const { return whole.find(part) != std::string::npos; }

    std::set<std::string, std::less<>> words;
    std::string whole, number, folder;
    uint32_t hash = 2166136261u;
};

/// A calm colour that stays with the name.
Paint colorOfHash(uint32_t hash)
{
    constexpr uint32_t kCalm[] = { 0x4a6fa5, 0x8a5a44, 0x5b8c5a, 0x7b5ea7, 0xa8763e, 0x3f8a8c, 0x9c4a5b, 0x5d6b7e };
    return Paint::hex(kCalm[(hash >> 8) % std::size(kCalm)]);
}

bool findColor(const Name& name, Paint& color)
{
    for (const auto& [word, rgb] : kColors)
        if (name.has(word)) {
            color = Paint::hex(rgb);
            return true;
        }
    return false;
}

std::string signOf(const Name& name)
{
    for (const char* quality : { "quality_s+", "quality_a+", "frame_s+", "frame_a+" })
        if (name.contains(quality))
            return { static_cast<char>(std::toupper(quality[std::string_view(quality).size() - 2])), '+' };
    if (name.hasAny("num", "shiqi", "ranking", "vip") && !name.number.empty())
        return name.has("vip") ? "V" + name.number : name.number;
    for (const auto& [word, text] : kSigns)
        if (std::string_view(word).size() > 4 ? name.contains(word) : name.has(word))
            return text;
    for (const auto& country : kCountries)
        if (name.has(country.word))
            return country.sign;
    std::string letters; // the last word that is no size or state
    for (const std::string& word : name.words)
        if (word.size() > 2
            && !std::set<std::string> { "icon", "img", "pic", "picture", "normal", "click", "big", "mid", "middle",
                "small", "image", "prop" }
                    .contains(word))
            letters = word.substr(0, 1);
    std::transform(letters.begin(), letters.end(), letters.begin(), [](unsigned char c) { return std::toupper(c); });
    return letters.empty() ? name.number : letters;
}

bool isPressed(const Name& name) { return name.hasAny("click", "press", "pressed", "down", "select", "selected"); }
bool isDisabled(const Name& name) { return name.hasAny("disable", "disabled", "gray", "hui"); }

// --- The kinds

auto box(const Canvas& canvas, float inset, float radius)
{
    const Point middle { canvas.width / 2.0f, canvas.height / 2.0f };
    const Point half { middle.x - inset, middle.y - inset };
    return [=](Point point) { return boxDistance(point, middle, half, std::min({ radius, half.x, half.y })); };
}

auto ring(const Canvas& canvas, float inset, float radius, float width)
{
    return [shape = box(canvas, inset + width / 2, radius), width](
               Point point) { return std::abs(shape(point)) - width / 2; };
}

void paintButton(Canvas& canvas, const Name& name)
{
    Paint color = kBlue.lighter(0.08f);
    if (isDisabled(name))
        color = Paint::hex(0x6b7078);
    else
        findColor(name, color);
    if (isPressed(name))
        color = color.darker(0.25f);
    const float radius = std::min(canvas.height * 0.24f, 14.0f);
    canvas.fill(box(canvas, 1, radius), kInk.faded(0.9f));
    canvas.fill(box(canvas, 2.5f, radius - 1), kGold.lighter(0.2f), kBronze);
    canvas.fill(box(canvas, 5, radius - 3), color.lighter(0.22f), color.darker(0.22f));
    if (canvas.width < canvas.height * 1.5f)
        canvas.text(
            signOf(name), { canvas.width / 2.0f, canvas.height / 2.0f }, canvas.height * 0.5f, kParchment, kInk);
}

void paintPanel(Canvas& canvas, const Name& name)
{
    Paint color = kNight;
    const bool isColored = findColor(name, color);
    const bool isPaper = name.hasAny("paper", "dialog", "book", "xinxi", "txt", "tip");
    if (isPaper && !isColored)
        color = kParchment;
    const float radius = std::min({ canvas.width * 0.12f, canvas.height * 0.12f, 12.0f });
    const float border = canvas.height < 40 ? 1.0f : 2.0f;
    canvas.fill(box(canvas, 0, radius), kInk.faded(0.75f));
    canvas.fill(box(canvas, 1, radius), (isPaper ? kBronze : kGold).faded(0.9f), kBronze);
    canvas.fill(box(canvas, 1 + border, radius - border), color.lighter(isPaper ? 0.15f : 0.1f), color.darker(0.12f));
    if (canvas.height > 120 && !isPaper)
        canvas.fill(ring(canvas, 7, radius - 4, 1), kGold.faded(0.25f));
}

/// A whole screen: hills in the evening.
void paintScene(Canvas& canvas, const Name& name)
{
    const Paint hue = colorOfHash(name.hash);
    const auto everywhere = [](Point) { return -1.0f; };
    canvas.fill(everywhere, kNight.mixed(hue, 0.25f), kParchment.mixed(hue, 0.45f));
    const float size = static_cast<float>(canvas.height);
    canvas.fill(
        [&](Point point) {
            return circleDistance(point, { canvas.width * 0.76f, size * 0.3f }, size * 0.09f);
        },
        kParchment.faded(0.85f));
    for (int hill = 0; hill < 4; ++hill) {
        const float height = size * (0.48f + hill * 0.13f);
        const float shift = static_cast<float>((name.hash >> hill) % 97);
        const Paint color = hue.mixed(kNight, 0.25f + hill * 0.2f);
        canvas.fill(
            [&](Point point) {
                const float wave = std::sin((point.x + shift * 13) / size * (2.1f + hill * 0.9f)) * 0.6f
                    + std::sin((point.x - shift * 7) / size * (5.3f - hill * 0.7f)) * 0.25f;
                return height + wave * size * 0.09f - point.y;
            },
            color);
    }
}

void paintFrame(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    const float width = std::clamp(std::min(canvas.width, canvas.height) * 0.07f, 2.0f, 8.0f);
    canvas.fill(ring(canvas, 0, width * 2, width + 2), kInk.faded(0.9f));
    canvas.fill(ring(canvas, 1, width * 2, width), color.lighter(0.45f), color.darker(0.2f));
}

void paintBar(Canvas& canvas, const Name& name)
{
    const bool isGroove = name.hasAny("bg", "bottom");
    Paint color = isGroove ? kInk : Paint::hex(0x4d9a48);
    findColor(name, color);
    const float radius = canvas.height / 2.0f;
    if (isGroove) {
        canvas.fill(box(canvas, 0, radius), kBronze);
        canvas.fill(box(canvas, 1, radius), color.darker(0.55f), color.darker(0.3f));
        return;
    }
    canvas.fill(box(canvas, 0, radius), color.lighter(0.4f), color.darker(0.15f));
}

void paintFlag(Canvas& canvas, const Name& name)
{
    Paint color = colorOfHash(name.hash);
    std::string sign;
    if (!findColor(name, color))
        for (const auto& country : kCountries)
            if (name.has(country.word)) {
                color = Paint::hex(country.color);
                sign = country.sign;
            }
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const std::vector<Point> cloth = { { w * 0.14f, h * 0.05f }, { w * 0.93f, h * 0.05f }, { w * 0.93f, h * 0.95f },
        { w * 0.535f, h * 0.78f }, { w * 0.14f, h * 0.95f } };
    const auto shape = [&](Point point) { return polygonDistance(point, cloth); };
    canvas.fill([&](Point point) { return shape(point) - std::max(w / 24, 1.0f); }, kGold, kBronze);
    canvas.fill(shape, color.lighter(0.2f), color.darker(0.2f));
    canvas.text(sign, { w * 0.535f, h * 0.42f }, std::min(w * 0.62f, h * 0.55f), kParchment, kInk);
}

/// Head and shoulders of somebody.
void paintPortrait(Canvas& canvas, const Name& name)
{
    const Paint cloth = colorOfHash(name.hash);
    const Paint skin = Paint::hex(0xe8c39a).mixed(Paint::hex(0xb98a5e), (name.hash >> 4 & 7) / 10.0f);
    const Paint hair = Paint::hex(0x2b2320).lighter((name.hash >> 12 & 3) / 10.0f);
    const bool isRound = name.folder.find("circle") != std::string::npos || name.whole.ends_with("_y");
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const float size = std::min(w, h * 0.9f);
    const Point face { w / 2, h * 0.44f };
    const auto area = box(canvas, 0, isRound ? w : size * 0.06f);
    const auto inside
        = [&area](auto shape) { return [=](Point point) { return std::max(area(point), shape(point)); }; };
    canvas.fill(area, cloth.mixed(kNight, 0.55f), cloth.mixed(kNight, 0.3f));
    canvas.fill(inside([=](Point point) {
        return boxDistance(point, { w / 2, face.y + size * 0.62f }, { size * 0.42f, size * 0.34f }, size * 0.24f);
    }),
        cloth.lighter(0.2f), cloth.darker(0.2f));
    canvas.fill(inside([=](Point point) {
        return boxDistance(point, { w / 2, h }, { size * 0.05f, h - face.y - size * 0.25f }, 1);
    }),
        kGold.faded(0.8f));
    canvas.fill(inside([=](Point point) {
        return circleDistance(point, { face.x, face.y - size * 0.05f }, size * 0.25f);
    }),
        hair);
    canvas.fill(inside([=](Point point) {
        return circleDistance(point, { face.x, face.y - size * 0.31f }, size * 0.08f);
    }),
        hair);
    canvas.fill(inside([=](Point point) {
        return boxDistance(point, { face.x, face.y + size * 0.03f }, { size * 0.18f, size * 0.2f }, size * 0.17f);
    }),
        skin.lighter(0.1f), skin);
    for (const float side : { -1.0f, 1.0f })
        canvas.fill(
            [=](Point point) {
                return circleDistance(point, { face.x + side * size * 0.075f, face.y + size * 0.02f }, size * 0.018f);
            },
            kInk);
}

void paintIcon(Canvas& canvas, const Name& name)
{
    const std::string sign = signOf(name);
    Paint color = colorOfHash(Name(sign + ".").hash); // the same thing has the same colour in all sizes
    findColor(name, color);
    if (isDisabled(name))
        color = Paint::hex(0x6b7078);
    const float size = static_cast<float>(std::min(canvas.width, canvas.height));
    const float border = std::max(size / 22, 1.0f);
    canvas.fill(box(canvas, 0, size * 0.26f), kInk.faded(0.85f));
    canvas.fill(box(canvas, border * 0.6f, size * 0.25f), kGold.lighter(isPressed(name) ? 0.6f : 0.15f), kBronze);
    canvas.fill(box(canvas, border * 1.8f, size * 0.2f), color.lighter(0.25f), color.darker(0.25f));
    canvas.text(
        sign, { canvas.width / 2.0f, canvas.height / 2.0f }, size * (sign.size() > 3 ? 0.4f : 0.62f), kParchment, kInk);
}

void paintCity(Canvas& canvas, const Name& name)
{
    Paint color = colorOfHash(name.hash);
    findColor(name, color);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const auto part = [&](float x, float y, float halfWidth, float halfHeight, Paint upper, Paint lower) {
        canvas.fill(
            [=](Point p) {
                return boxDistance(p, { w * x, h * y }, { w * halfWidth, h * halfHeight }, 2);
            },
            upper, lower);
    };
    const auto roof = [&](float x, float y, float halfWidth, float height) {
        const std::vector<Point> corners
            = { { w * (x - halfWidth), h * y }, { w * (x - halfWidth * 0.55f), h * (y - height) },
                  { w * (x + halfWidth * 0.55f), h * (y - height) }, { w * (x + halfWidth), h * y } };
        canvas.fill([&](Point p) { return polygonDistance(p, corners) - 1; }, kInk);
        canvas.fill([&](Point p) { return polygonDistance(p, corners) + 1; }, color.lighter(0.2f), color);
    };
    canvas.fill(
        [=](Point p) {
            return (std::hypot((p.x - w / 2) / (w * 0.48f), (p.y - h * 0.84f) / (h * 0.14f)) - 1) * h * 0.14f;
        },
        kInk.faded(0.35f));
    part(0.5f, 0.72f, 0.36f, 0.14f, kParchment, kParchment.darker(0.25f));
    part(0.5f, 0.76f, 0.08f, 0.1f, kInk, kInk);
    roof(0.5f, 0.6f, 0.46f, 0.14f);
    part(0.5f, 0.42f, 0.22f, 0.08f, kParchment, kParchment.darker(0.2f));
    roof(0.5f, 0.36f, 0.32f, 0.16f);
}

/// Somebody on foot or on a horse: blue or red, from the front or the back, in one step of what they do.
void paintFigure(Canvas& canvas, const Name& name)
{
    const bool isVillager = name.folder.find("villager") != std::string::npos;
    Paint cloth = isVillager ? Paint::hex(0x7d8f4e) : colorOfHash(name.hash & ~0xffffu);
    if (!isVillager && name.hasAny("b", "r"))
        cloth = Paint::hex(name.has("r") ? 0xb8402f : 0x2f6cb3);
    else
        findColor(name, cloth);
    const int step = std::atoi(name.number.c_str());
    const float swing = name.hasAny("run", "walk") ? (step % 2 ? 0.09f : -0.09f) : 0;
    const bool falls = name.has("death");
    const float size = static_cast<float>(std::min(canvas.width, canvas.height)) * (name.has("rider") ? 0.76f : 0.86f);
    const float side = isVillager ? (name.has("r") ? 1.0f : name.has("l") ? -1.0f : 0.0f) : 0;
    const bool isBack = name.has("u");
    const float turn = falls ? step * 0.5f : 0; // about the feet
    const Point feet { canvas.width * (falls ? 0.22f : 0.47f), canvas.height * 0.93f };
    const auto place = [&](float x, float y) { // from the feet, up
        return Point { feet.x + (x * std::cos(turn) + y * std::sin(turn)) * size,
            feet.y - (y * std::cos(turn) - x * std::sin(turn)) * size };
    };
    const auto limb = [&](Point from, Point to, float radius, Paint paint) {
        canvas.fill([=](Point p) { return segmentDistance(p, from, to, radius * size + 1.3f); }, kInk);
        canvas.fill([=](Point p) { return segmentDistance(p, from, to, radius * size); }, paint.lighter(0.08f), paint);
    };
    canvas.fill(
        [=](Point p) {
            return (std::hypot((p.x - feet.x) / (size * 0.3f), (p.y - feet.y) / (size * 0.07f)) - 1) * size * 0.07f;
        },
        { 0, 0, 0, 0.3f });

    const float seat = name.has("rider") ? 0.2f : 0;
    const Paint leather = Paint::hex(0x5c4030);
    if (seat > 0) {
        for (const float leg : { -0.2f, -0.1f, 0.12f, 0.22f })
            limb(place(leg, 0.24f), place(leg + swing * (leg > 0 ? 1 : -1), 0.02f), 0.03f, leather);
        limb(place(-0.2f, 0.3f), place(0.2f, 0.3f), 0.1f, leather);
        limb(place(0.24f, 0.38f), place(0.33f, 0.5f), 0.055f, leather);
    } else {
        limb(place(-0.06f, 0.26f), place(-0.08f - swing, 0.03f), 0.045f, cloth.darker(0.45f));
        limb(place(0.06f, 0.26f), place(0.08f + swing, 0.03f), 0.045f, cloth.darker(0.45f));
    }
    limb(place(0, 0.32f + seat), place(0, 0.46f + seat), 0.12f, cloth);

    const float reach = name.has("attack") ? (step == 2 ? 0.3f : 0.1f) : name.has("win") ? 0.25f : 0;
    const Point hand = place(0.2f + reach * 0.5f, 0.4f + seat + reach * 0.5f);
    if (!isVillager) {
        const bool isSpear = name.hasAny("spear", "rider");
        const float angle = name.has("attack") ? (step - 2) * 0.7f + 0.7f : name.has("win") ? 0.1f : 0.35f;
        const float length = isSpear ? 0.5f : 0.3f;
        if (name.has("archer"))
            canvas.fill(
                [=](Point p) {
                    const float bow
                        = std::abs(circleDistance(p, { hand.x - size * 0.08f, hand.y }, size * 0.19f)) - size * 0.02f;
                    return std::max(bow, hand.x - p.x);
                },
                leather);
        else
            limb({ hand.x - std::sin(angle) * size * (isSpear ? 0.2f : 0.02f),
                     hand.y + std::cos(angle) * size * (isSpear ? 0.2f : 0.02f) },
                { hand.x + std::sin(angle) * size * length, hand.y - std::cos(angle) * size * length }, 0.013f,
                isSpear ? Paint::hex(0xa9814f) : Paint::hex(0xd7dde4));
    }
    limb(place(0.1f, 0.46f + seat), hand, 0.04f, cloth.lighter(0.15f));

    const Paint skin = Paint::hex(0xe9c49b);
    const Paint hat = isVillager ? Paint::hex(0xcfa95e) : cloth.darker(0.3f);
    limb(place(0, 0.66f + seat), place(0, 0.66f + seat), 0.12f, isBack ? hat : skin);
    limb(place(-0.09f, 0.73f + seat), place(0.09f, 0.73f + seat), 0.05f, hat);
    if (!isBack)
        for (const float eye : { -0.04f, 0.05f }) {
            const Point at = place(eye + side * 0.05f, 0.64f + seat);
            canvas.fill([=](Point p) { return circleDistance(p, at, size * 0.015f); }, kInk);
        }
}

/// A piece of a puppet; all pieces of one puppet have its colour.
void paintPart(Canvas& canvas, const Name& name)
{
    const Paint cloth = colorOfHash(Name(name.folder).hash);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    if (name.has("head")) {
        canvas.fill(box(canvas, 0, 999), kInk);
        canvas.fill(box(canvas, 2, 999), Paint::hex(0xf0cca2), Paint::hex(0xdfb083));
        canvas.fill(
            [=](Point p) {
                return boxDistance(p, { w / 2, h * 0.16f }, { w * 0.44f, h * 0.13f }, h * 0.1f);
            },
            cloth.darker(0.3f));
        canvas.fill([=](Point p) { return boxDistance(p, { w / 2, h * 0.28f }, { w * 0.48f, 2 }, 2); }, kGold);
        for (const float eye : { 0.42f, 0.7f })
            canvas.fill([=](Point p) { return circleDistance(p, { w * eye, h * 0.52f }, w * 0.045f); }, kInk);
    } else if (name.hasAny("sword", "spear")) {
        canvas.fill(box(canvas, 0, w / 2), kInk);
        canvas.fill(box(canvas, 1.5f, w / 2), Paint::hex(0xeaf0f5), Paint::hex(0x9fabb8));
        canvas.fill([=](Point p) { return boxDistance(p, { w / 2, h * 0.84f }, { w * 0.5f, h * 0.025f }, 1); }, kGold);
    } else {
        const Paint color = name.has("leg") ? cloth.darker(0.45f) : name.has("arm") ? cloth.lighter(0.2f) : cloth;
        canvas.fill(box(canvas, 0, w * 0.4f), kInk);
        canvas.fill(box(canvas, 2, w * 0.36f), color.lighter(0.2f), color.darker(0.15f));
        if (name.has("body"))
            canvas.fill(
                [=](Point p) {
                    return boxDistance(p, { w / 2, h * 0.72f }, { w / 2 - 3, 3 }, 1);
                },
                kGold, kBronze);
    }
}

/// One step of light that spreads.
void paintEffect(Canvas& canvas, const Name& name)
{
    const float step = static_cast<float>(std::max(std::atoi(name.number.c_str()), 1));
    const float size = static_cast<float>(std::min(canvas.width, canvas.height)) / 2;
    const Point middle { canvas.width / 2.0f, canvas.height / 2.0f };
    const float radius = size * std::min(0.25f + step * 0.14f, 0.9f);
    Paint color = Paint::hex(name.has("dust") ? 0xcbb48a : 0xffd98a, std::max(1.15f - step * 0.17f, 0.2f));
    findColor(name, color);
    if (name.has("arrow")) {
        const float half = canvas.width * 0.46f;
        canvas.fill(
            [=](Point p) {
                return segmentDistance(p, { middle.x - half, middle.y }, { middle.x + half, middle.y }, 1.6f);
            },
            Paint::hex(0x7c5b35));
        const std::vector<Point> head = { { middle.x + half, middle.y }, { middle.x + half * 0.72f, middle.y - 5 },
            { middle.x + half * 0.72f, middle.y + 5 } };
        canvas.fill([&](Point p) { return polygonDistance(p, head); }, Paint::hex(0xdfe5ea));
    } else if (name.hasAny("ring", "circle")) {
        canvas.fill([=](Point p) { return std::abs(circleDistance(p, middle, radius)) - size * 0.06f; }, color);
    } else if (name.has("burst")) {
        std::vector<Point> rays;
        for (int i = 0; i < 24; ++i) {
            const float length = i % 2 ? radius * 0.45f : radius * (i % 4 ? 1.0f : 0.8f);
            rays.push_back(
                { middle.x + std::sin(i * 0.261799f) * length, middle.y - std::cos(i * 0.261799f) * length });
        }
        canvas.fill([&](Point p) { return polygonDistance(p, rays); }, color.lighter(0.3f), color);
    } else if (name.has("dust")) {
        for (int puff = 0; puff < 5; ++puff) {
            const float angle = puff * 1.2566f + step;
            const Point at { middle.x + std::cos(angle) * radius * 0.6f, middle.y + std::sin(angle) * radius * 0.35f };
            canvas.fill([=](Point p) { return circleDistance(p, at, size * 0.22f); }, color.faded(0.6f));
        }
    } else {
        canvas.glow(color, 0.5f + step * 0.2f);
    }
}

void paintArrow(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const bool isUp = name.hasAny("up", "shang");
    const std::vector<Point> corners = isUp ? std::vector<Point> { { w * 0.5f, h * 0.08f }, { w * 0.92f, h * 0.85f },
        { w * 0.5f, h * 0.66f }, { w * 0.08f, h * 0.85f } }
                                            : std::vector<Point> { { w * 0.92f, h * 0.5f }, { w * 0.15f, h * 0.92f },
                                                  { w * 0.34f, h * 0.5f }, { w * 0.15f, h * 0.08f } };
    canvas.fill([&](Point p) { return polygonDistance(p, corners) - 1.5f; }, kInk);
    canvas.fill([&](Point p) { return polygonDistance(p, corners); }, color.lighter(0.35f), color);
}

void paintStar(Canvas& canvas, const Name& name)
{
    const bool isEmpty = name.hasAny("empty", "kong", "gray", "hui", "bg");
    const Paint color = isEmpty ? Paint::hex(0x565d68) : kGold;
    const Point middle { canvas.width / 2.0f, canvas.height * 0.53f };
    const float radius = std::min(canvas.width, canvas.height) * 0.48f;
    std::vector<Point> corners;
    for (int i = 0; i < 10; ++i) {
        const float length = i % 2 ? radius * 0.45f : radius;
        corners.push_back({ middle.x + std::sin(i * 0.628319f) * length, middle.y - std::cos(i * 0.628319f) * length });
    }
    canvas.fill([&](Point p) { return polygonDistance(p, corners); }, kInk);
    canvas.fill([&](Point p) { return polygonDistance(p, corners) + radius * 0.07f; }, color.lighter(0.4f), color);
}

void paintStroke(Canvas& canvas, std::initializer_list<std::pair<Point, Point>> lines, Paint color)
{
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const float width = std::min(w, h) * 0.08f;
    for (const float border : { width * 0.45f, 0.0f })
        for (const auto& [from, to] : lines)
            canvas.fill(
                [&, from = from, to = to](Point p) {
                    return segmentDistance(p, { from.x * w, from.y * h }, { to.x * w, to.y * h }, width + border);
                },
                border > 0 ? kInk : color.lighter(0.25f), border > 0 ? kInk : color);
}

void paintClose(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 1, 999), kInk);
    canvas.fill(box(canvas, 2, 999), kGold.lighter(0.2f), kBronze);
    const Paint color = Paint::hex(0x9d3a2e).darker(isPressed(name) ? 0.3f : 0);
    canvas.fill(box(canvas, 5, 999), color.lighter(0.2f), color.darker(0.2f));
    paintStroke(canvas, { { { 0.36f, 0.36f }, { 0.64f, 0.64f } }, { { 0.64f, 0.36f }, { 0.36f, 0.64f } } }, kParchment);
}

void paintDot(Canvas& canvas, const Name&)
{
    canvas.fill(box(canvas, 1, 999), kParchment);
    canvas.fill(box(canvas, 2.5f, 999), Paint::hex(0xe4574a), Paint::hex(0xa82a22));
}

void paintGlow(Canvas& canvas, const Name& name)
{
    Paint color = kGold.lighter(0.5f);
    findColor(name, color);
    canvas.glow(color.lighter(0.3f), 1.1f);
}

void paintShadow(Canvas& canvas, const Name&) { canvas.glow({ 0, 0, 0, 1 }, 0.9f); }

void paintMask(Canvas& canvas, const Name&) { canvas.fill(box(canvas, 0, 0), { 0, 0, 0, 0.55f }); }

void paintLine(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    canvas.fill(box(canvas, 0, canvas.height / 2.0f), color.faded(0.9f), color.darker(0.3f).faded(0.9f));
}

void paintCheck(Canvas& canvas, const Name&)
{
    paintStroke(canvas, { { { 0.2f, 0.52f }, { 0.42f, 0.76f } }, { { 0.42f, 0.76f }, { 0.82f, 0.24f } } },
        Paint::hex(0x8fd16a));
}

void paintPlus(Canvas& canvas, const Name&)
{
    paintStroke(canvas, { { { 0.2f, 0.5f }, { 0.8f, 0.5f } }, { { 0.5f, 0.2f }, { 0.5f, 0.8f } } }, kGold);
}

void paintMinus(Canvas& canvas, const Name&) { paintStroke(canvas, { { { 0.2f, 0.5f }, { 0.8f, 0.5f } } }, kGold); }

void paintBall(Canvas& canvas, const Name& name)
{
    const Paint color = isPressed(name) ? kGold.lighter(0.4f) : kGold;
    canvas.fill(box(canvas, 0, 999), kInk);
    canvas.fill(box(canvas, 1.5f, 999), color.lighter(0.5f), kBronze);
    canvas.fill(box(canvas, canvas.width * 0.28f, 999), kBlue.lighter(0.2f), kNight);
}

/// Ten digits side by side.
void paintDigits(Canvas& canvas, const Name&)
{
    const float cell = canvas.width / 10.0f;
    for (int digit = 0; digit < 10; ++digit)
        canvas.text(std::to_string(digit), { cell * (digit + 0.5f), canvas.height / 2.0f }, canvas.height * 0.85f,
            kGold.lighter(0.4f), kInk);
}

struct Kind {
    void (*paint)(Canvas& canvas, const Name& name);
    int width, height;
};

Kind kindOf(const Name& name, int width, int height)
{
    const auto inFolder = [&name](std::string_view part) { return name.folder.find(part) != std::string::npos; };
    if (inFolder("soldier") || inFolder("villager"))
        return { &paintFigure, 96, 96 };
    if (name.has("part"))
        return { &paintPart, 40, 60 };
    if (inFolder("effect") && !name.hasAny("btn", "bg"))
        return { &paintEffect, 128, 128 };
    if (name.hasAny("close", "guanbi", "cha"))
        return { &paintClose, 60, 60 };
    if (name.hasAny("btn", "button", "tab", "anniu"))
        return { &paintButton, 180, 60 };
    if (name.hasAny("digits", "shuzi"))
        return { &paintDigits, 300, 40 };
    if (name.hasAny("shadow", "yinying"))
        return { &paintShadow, 80, 40 };
    if (name.hasAny("mask", "zhezhao"))
        return { &paintMask, 64, 64 };
    if (name.hasAny("flag", "qizhi") || name.contains("selectcountry") || name.contains("nation_country"))
        return { &paintFlag, 60, 72 };
    if (name.hasAny("ball", "knob"))
        return { &paintBall, 44, 44 };
    if (name.hasAny("bar", "progress", "jindu", "slider"))
        return { &paintBar, 300, 20 };
    if (name.hasAny("star", "xing", "xingxing"))
        return { &paintStar, 32, 32 };
    if (name.hasAny("arrow", "arrow1", "jiantou"))
        return { &paintArrow, 40, 40 };
    if (name.hasAny("check", "gou", "cross", "finish", "duigou"))
        return { &paintCheck, 40, 40 };
    if (name.hasAny("add", "plus", "jiahao"))
        return { &paintPlus, 40, 40 };
    if (name.hasAny("sub", "minus", "jianhao"))
        return { &paintMinus, 40, 40 };
    if (name.hasAny("glow", "light", "effect", "guang", "guangxiao"))
        return { &paintGlow, 128, 128 };
    if (name.hasAny("point", "dot", "reddot", "piont"))
        return { &paintDot, 26, 26 };
    if (name.hasAny("line", "xian"))
        return { &paintLine, 400, 4 };
    if (name.hasAny("frame", "kuang", "border", "sframe"))
        return { &paintFrame, 100, 100 };
    if (inFolder("herorectange"))
        return { &paintPortrait, 100, 100 };
    if (inFolder("herocircle"))
        return { &paintPortrait, 90, 90 };
    if (inFolder("image/player") || name.hasAny("head", "touxiang", "avatar", "portrait", "npc"))
        return { &paintPortrait, 90, 90 };
    if (inFolder("image/hero") || inFolder("heros") || name.has("role"))
        return { &paintPortrait, 300, 400 };
    if (name.hasAny("map", "scene", "bigbg") || (width >= 1000 && height >= 500))
        return { &paintScene, 1334, 750 };
    if (name.hasAny("building", "house", "city", "castle", "build") && !name.has("icon"))
        return { &paintCity, 160, 130 };
    if (name.hasAny("bg", "panel", "bottom", "dialog", "title", "paper", "di", "background", "txt"))
        return { &paintPanel, 160, 100 };
    const int size = name.has("big") ? 64 : name.hasAny("middle", "mid") ? 44 : name.hasAny("small", "xiao") ? 30 : 80;
    return { &paintIcon, size, size };
}

} // namespace

Canvas paint(const std::string& text, int width, int height)
{
    const Name name(text);
    const Kind kind = kindOf(name, width, height);
    Canvas canvas(width > 0 ? width : kind.width, height > 0 ? height : kind.height);
    kind.paint(canvas, name);
    return canvas;
}
