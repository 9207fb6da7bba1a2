#include "Name.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <utility>

namespace {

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
    { "horn", "号" },
    { "admin", "令" },
    { "notify", "闻" },
    { "shuai", "帅" },
    { "shu", "术" },
    { "kang", "抗" },
    { "po", "破" },
    { "tou", "投" },
    { "ren", "人" },
    { "zhen", "阵" },
    { "gui", "鬼" },
    { "shen", "神" },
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

} // namespace

Name::Name(const std::string& text)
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

bool findCountry(const Name& name, std::string& sign, Paint& color)
{
    for (const auto& country : kCountries)
        if (name.has(country.word)) {
            sign = country.sign;
            color = Paint::hex(country.color);
            return true;
        }
    return false;
}

std::string signOf(const Name& name)
{
    for (const std::string_view quality : { "quality_", "frame_" }) // a letter or two: A+
        if (const size_t at = name.whole.find(quality); at != std::string::npos) {
            const std::string letters = name.whole.substr(at + quality.size());
            const std::string rank = letters.substr(0, letters.find('_'));
            if (rank.size() == 1 || rank.ends_with('+'))
                return static_cast<char>(std::toupper(rank[0])) + rank.substr(1);
        }
    if (name.has("ka") && name.has("qi"))
        return "骑"; // riders, not the country
    if (name.hasAny("num", "shiqi", "ranking", "vip", "advance") && !name.number.empty())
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
