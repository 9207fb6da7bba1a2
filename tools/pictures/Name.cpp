#include "Name.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <utility>

namespace {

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

/// By their numbers: an emblem on every flag, and the colour that the client gives their land on the map. The last one
/// has heroes, but no land.
constexpr struct {
    const char* word;
    const char* sign;
    uint32_t color;
} kCountries[] = {
    { "qi", "☀", 0xa8327e }, { "chu", "🌹", 0xb08a24 }, { "qin", "⚒", 0x3c3832 }, { "yan", "❄", 0x3c68b0 },
    { "zhao", "🐎", 0xc9651c }, { "wei", "🐺", 0x9c1430 }, { "han", "🌲", 0x2f8a1c }, { "yue", "⚓", 0x6a3a34 },
    { "zhou", "👑", 0xd5301a }, { "man", "💀", 0x747028 }, { "wu", "🐉", 0x2f9290 },
    { "neutral", "👑", 0x6b6426 }, // the old crown on the versus map, where its land has another colour
};

} // namespace

Name::Name(const std::string& path)
{
    const size_t slash = path.rfind('/');
    const std::string base = path.substr(slash + 1, path.rfind('.') - slash - 1);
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
    file = whole;
    size_t digits = base.size();
    while (digits > 0 && std::isdigit(static_cast<unsigned char>(base[digits - 1])))
        --digits;
    number = base.substr(digits);
    folder = path.substr(0, slash == std::string::npos ? 0 : slash);
    std::transform(folder.begin(), folder.end(), folder.begin(), [](unsigned char c) { return std::tolower(c); });
    for (const char letter : path)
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

Paint colorOfCountry(size_t number) { return Paint::hex(kCountries[number % std::size(kCountries)].color); }
