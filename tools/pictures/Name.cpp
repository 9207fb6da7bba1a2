/*
 * Takes a picture's path apart into words, number, folder and hash, and looks up colours and
 * countries by them. The constructor fills a Name; has and fits then answer questions about it for
 * findColor, findCountry and the choose template. The hash serves where no word decides. The
 * tables are constant, so the same path gives the same answers.
 */
#include "Name.h"

#include <cctype>
#include <cstdlib>
#include <iterator>
#include <utility>

namespace {

// The first row that fits wins: gold_green is green, since that row stands above gold.
constexpr struct {
    uint32_t color;
    std::string_view words;
} kColors[] = {
    { 0x4d9a48, "green lv" },
    { 0x3b74b9, "blue lan self" },
    { 0x3aa0a5, "cyan" },
    { 0x8557b5, "purple zi" },
    { 0xd9a437, "gold jin yellow" },
    { 0xd8802c, "orange" },
    { 0xb63c32, "red hong enemy" },
    { 0xa9713f, "tong brown" },
    { 0x6d7683, "tie" },
    { 0x8a929c, "gray grey" },
    { 0xb4bfca, "yin" },
    { 0xe8e8e8, "white" },
    { 0x20242c, "black" },
};

/// By their numbers. The last ones have no land to choose.
constexpr Country kCountries[] = {
    { "qi", "☀", 0xa8327e }, { "chu", "🌹", 0xb08a24 }, { "qin", "🔨", 0x3c3832 }, { "yan", "❄", 0x3c68b0 },
    { "zhao", "🐎", 0xc9651c }, { "wei", "🐺", 0x9c1430 }, { "han", "🌲", 0x2f8a1c }, { "yue", "⚓", 0x6a3a34 },
    { "zhou", "👑", 0xd5301a }, { "man", "💀", 0x747028 }, { "wu", "🐉", 0x2f9290 },
    { "neutral", "👑", 0x6b6426 }, // the old crown on the versus map, where its land has another colour
};

} // namespace

std::string lower(std::string text)
{
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

// manor/heroIcon12.png gives the words hero, icon and manor/, the whole heroicon12 and the number
// 12.
Name::Name(const std::string& path)
{
    const size_t slash = path.rfind('/');
    const std::string base = path.substr(slash + 1, path.rfind('.') - slash - 1);
    std::string word;
    for (size_t i = 0; i <= base.size(); ++i) {
        const unsigned char letter = i < base.size() ? base[i] : ' ';
        const bool begins = std::isupper(letter) && i > 0 && std::islower(static_cast<unsigned char>(base[i - 1]));
        if ((begins || !std::isalpha(letter)) && !word.empty())
            words.insert(std::exchange(word, {}));
        if (std::isalpha(letter))
            word += static_cast<char>(std::tolower(letter));
    }
    file = whole = lower(base);
    // Without digits at the end this points to the closing zero and gives 0. A name of digits
    // alone is read from its start, as npos + 1 is 0.
    number = std::strtoul(base.c_str() + base.find_last_not_of("0123456789") + 1, nullptr, 10);
    if (slash != std::string::npos) {
        folder = lower(path.substr(0, slash));
        words.insert(folder.substr(folder.rfind('/') + 1) + '/');
    }
    // FNV-1a over the path as it came, with folder, case and ending. Another hash would give new
    // colours and faces to the pictures.
    for (const char letter : path)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
}

bool Name::fits(std::string_view choices) const
{
    while (!choices.empty()) {
        const std::string_view word = choices.substr(0, choices.find(' '));
        // Words from the file's name hold letters only, so btn_build4 is found just through the
        // whole name. With its four letters, land does not match island.
        if (has(word) || (word.size() > 4 && whole.find(word) != std::string::npos))
            return true;
        choices.remove_prefix(std::min(word.size() + 1, choices.size()));
    }
    return false;
}

std::optional<Paint> findColor(const Name& name)
{
    for (const auto& [color, words] : kColors)
        if (name.fits(words))
            return Paint::hex(color);
    return {};
}

Paint colorOfHash(uint32_t hash)
{
    constexpr uint32_t kCalm[] = { 0x4a6fa5, 0x8a5a44, 0x5b8c5a, 0x7b5ea7, 0xa8763e, 0x3f8a8c, 0x9c4a5b, 0x5d6b7e };
    // The lowest bits of such a hash depend only on the lowest bits of the letters, so they are
    // skipped: 0x500 gives entry 5.
    return Paint::hex(kCalm[(hash >> 8) % std::size(kCalm)]);
}

const Country* findCountry(const Name& name)
{
    const auto* country = std::ranges::find_if(kCountries, [&](const Country& each) { return name.has(each.word); });
    return country != std::end(kCountries) ? country : nullptr;
}

// Numbers past the table start over: 12 is qi again.
const Country& countryOf(size_t number) { return kCountries[number % std::size(kCountries)]; }
