/*
 * Draws a face that looks like chance but comes out the same each time. paintPortrait seeds a
 * generator with hashOfPerson, adds the traits that the name leaves open, has makePen pick the
 * paints, then chooses the parts from the tables and lets the Pen draw them from the back to the
 * front. The picks share one generator in Person, so their order is part of the result: to add,
 * drop or move one changes the faces.
 */
#include "Portrait.h"

#include "Pen.h"

#include <array>
#include <span>

namespace {

/// Points count from the middle of the face, which is some 36 wide and looks to the right.
struct Part {
    std::string_view who; // may have it; "" = everybody
    std::string_view pieces;
    std::string_view behind = ""; // the head, the mouth or the pupils
    // The first part of a table with the asked name wins, whoever it is for: helmet gets the
    // guardian's.
    std::string_view name = ""; // a picture's words can ask for it
};

// Words such as saltreach come from the picture's name; no trait adds them. The word crown surely
// brings the crown of kHats, but the background here is only one of the choices.
constexpr Part kPlaces[] = {
    { "", "sun line 24 20,-14" },
    { "sunmere redford", "sun line 13 22,-18; far area -90,20 -40,-6 -10,16 24,2 90,18 90,150 -90,150" },
    { "ironhold frostgate highmoor", "far half 0,8 16,0 34,-34 34,-34 60,0 90,150" },
    { "crown greyfen", "far pair 24,150 24,-12 20,-14 20,-14 34,-34 34,-34 48,-14 48,-14 44,-12 44,150" },
    { "thornvale willowmarsh", "far lines 14 34,-10; far lines 2 34,0 34,150" },
    { "saltreach", "far half 90,14 90,150; sun area 30,-30 30,-30 45,8 45,8 28,10 28,10" },
    { "nobody", "sun half 0,0 9,-90; sun pair 0,0 42,-80 60,-70; sun pair 0,0 80,-44 90,-26; sun pair 0,0 90,0 90,20",
        "", "famous" },
};

constexpr Part kArms[] = {
    { "swordsmen", "leather line 1.8 -20,28 -31,-6; gold line 1.8 -33,14 -20,10; gold line 2.6 -31.5,-8" },
    { "spearmen", "leather line 1 -34,99 -30,-9; cloak line 3 -30,-8 -30,-6; steel area -29,-42 -23,-15 -35,-12" },
    { "riders", "cloak area -27,-36 -28,-16 -46,-13 -46,-13 -40,-24 -47,-34 -47,-34; leather line 1.3 -31,99 -27,-40" },
    { "archers", "white line 0.4 -25,-28 -30,44; leather line 1.6 -25,-28 -32,-18 -33,-4 -38,6 -37,24 -38,36 -30,44" },
};

// A strategist or a commander has two dresses to choose from, a warrior or a guardian one. Each of
// the four needs a row, or choose would have nothing to pick from.
constexpr Part kDresses[] = {
    { "strategist", "trim area -7,19 -14,24 0,56 5,48; trim area 7,19 14,24 -10,78 -17,70" },
    { "strategist", "trim half 9,18 16,26 34,34 30,44 10,50; gold line 3 0,50" },
    { "warrior",
        "steel half 0,44 10,33 24,36 28,60 24,150; ink line 0.5 0,44 0,150; steel pair 26,40 44,42 52,60 44,68 32,56; "
        "steel pair 16,30 34,28 48,44 42,54 26,48" },
    { "guardian",
        "leather half 0,30 24,34 30,60 28,150; trim line 1.4 -27,46 27,46; trim line 1.4 -28,56 28,56; trim line 1.4 "
        "-28,66 28,66; steel pair 20,30 36,28 52,48 50,72 34,66; cloth half 9,18 17,26 12,36 0,40" },
    { "commander", "cloak pair 7,22 24,24 52,40 56,150 32,150 20,56; gold line 1 -14,38 0,43 14,38; gold line 3 0,43" },
    { "commander",
        "fur half 0,30 8,18 24,22 29,29 37,30 39,39 46,44 41,53 33,50 28,57 20,51 13,57 7,52; gold line 3 0,46" },
};

constexpr Part kJaws[] = {
    { "", "skin half 16,-23 18,-4 16,12 8,24" },
    { "", "skin half 17,-23 19,-4 15,12 4,25" },
    { "", "skin half 17,-23 20,-2 20,14 9,24" },
    { "man", "skin half 16,-23 17,-4 19,14 12,26" },
    { "man", "skin half 14,-23 17,-4 14,13 8,29" },
    { "old", "skin half 16,-23 19,-2 13,11 10,24" },
};

// The white lies in behind and the line of the lid in pieces, so that the pupils can be drawn
// between them.
constexpr Part kEyes[] = {
    { "", "ink lines 0.8 3,2 6,-1.5 10,-1.5 13,1.5", "white pair 3,3 5,-1 10,-2 13,2 9,5 5,5" },
    { "", "ink lines 1 3,2 6,-0.3 10,-0.3 13,0.5", "white pair 3,3 5,0 10,0 13,1 9,4 5,4" },
    { "", "ink lines 0.8 3,3 6,0 10,-2 14,-2", "white pair 3,3 5,0 10,-2 13,-1 10,4 5,5" },
    { "", "ink lines 0.8 3,0 7,-2 11,0 14,4", "white pair 3,1 6,-2 11,-1 13,4 9,5 4,4" },
    { "woman", "ink lines 0.8 3,2 6,-2.5 10,-2.5 13,0 15.5,-2", "white pair 3,3 5,-2 10,-3 13,2 9,5 5,5" },
};

constexpr Part kBrows[] = {
    { "", "brow lines 0.9 3,-5 8,-7.5 13,-5" },
    { "", "brow lines 0.9 3,-6 9,-8 14,-6" },
    { "", "brow lines 1 3,-5 8,-7.5 13,-8" },
    { "", "brow lines 0.9 3,-7.5 8,-7.5 13,-4" },
    { "man", "brow lines 1.7 3,-4 8,-5.5 13,-5" },
    { "old", "brow lines 1.6 3,-5 9,-7 15,-3" },
};

constexpr Part kNoses[] = {
    { "", "shade line 0.8 1,-1 4,8 0,8.5" },
    { "", "shade line 0.8 2,5 3,8 0,8" },
    { "", "shade line 0.9 -3,8 0,9.5 4,8.5 3,5" },
    { "", "shade line 0.8 1,-2 4.5,3 4,10 0,8.5" },
};

constexpr Part kMouths[] = {
    { "", "lip line 0.8 -5,13.5 -2,16 3,16 6,13" },
    { "", "lip line 0.8 -4,14.5 0,15.5 5,14" },
    { "", "lip line 0.8 -4,15.5 2,15.5 6,13" },
    { "", "white area -5,13 0,14 6,12.5 4,17 -2,17.5; lip line 0.8 -5,13 0,14 6,12.5" },
    { "man", "lip line 0.8 -5,16 0,14.5 5,16" },
    { "woman", "lip area -5,15 -2,13 0,14 2,13 5,15 2,18 -2,18" },
    { "woman", "lip area -4,15 -1,13.5 3,13.5 7,13 3,17 -1,17" },
};

// The young row stands three times so that it counts three times in the choice. What grows on the
// lip is in pieces, over the mouth; the rest is in behind, under it.
constexpr Part kBeards[] = {
    { "young", "" },
    { "young", "" },
    { "young", "" },
    { "grown old", "hair pair 0,9 6,9 12,14 5,14 0,12", "hair half 7,12 13,10 16,-3 20,-3 20,16 11,31", "beard" },
    { "grown old", "hair pair 0,9 6,9 14,17 6,14 0,12", "hair half 7,12 13,9 16,-3 20,-3 20,16 13,34 2,58", "beard" },
    { "", "hair pair 0,9.5 6,10 10,16 9,18 5,13 0,12", "hair half 5,19 7,25 2,34", "beard" },
    { "", "hair pair 0,9.5 6,9.5 12,13 18,9 13,17 5,14.5 0,12.5" },
};

constexpr Part kCheeks { "woman", "", "blush lines 4 11,9" }; // in place of a beard

constexpr Part kCuts[] = {
    { "man", "hair half 14,-32 22,-22 23,-6 19,6 17,2 15,-12 6,-18" },
    { "man", "hair area -18,6 -23,-12 -16,-30 6,-36 23,-24 20,4 16,-10 0,-12 -9,-20 -15,-8" },
    { "man", "hair half 14,-32 22,-22 23,-6 20,4 16,-10 6,-21", "hair half 18,-28 25,-4 21,10" },
    { "man", "hair half 2,-32 7,-36 11,-30 18,-32 19,-24 26,-20 22,-12 26,-4 20,6 17,0 15,-12 8,-14 5,-19 2,-14" },
    { "man", "hair half 12,-28 20,-18 21,-4 18,2 16,-10 13,-18 6,-20" },
    { "woman", "hair area -18,5 -23,-12 -16,-30 6,-35 22,-24 20,3 15,-11 -2,-22 -14,-12",
        "hair half 14,-38 22,-32 30,-22 31,-8 35,4 31,18 30,30 18,32" },
    { "woman", "hair half 14,-32 23,-22 24,-4 24,20 18,10 17,-8 9,-15 2,-26", "hair half 18,-28 28,46 2,50" },
    { "woman", "hair half 14,-33 24,-22 26,4 25,20 17,20 17,-6 8,-9", "hair half 20,-26 22,23" },
    { "woman", "hair half 14,-32 22,-22 22,-6 18,3 15,-12 6,-20",
        "hair area -10,-26 -28,-32 -38,-16 -34,8 -38,26 -28,20 -24,0 -20,-10" },
};

// addTrait does not give anybody the word nobody, so these rows are reached by their own names,
// such as crown or hood. The hat is drawn after the face, which lets the masked one cover mouth
// and beard.
constexpr Part kHats[] = {
    { "", "" },
    { "young grown", "" },
    { "woman", "hair half 14,-32 22,-22 22,-6 18,3 15,-12 6,-20; gold line 1.6 -6,-31 6,-31", "hair line 7 0,-37",
        "knot" },
    { "", "trim half 21,-19 23,-11", "", "band" },
    { "guardian", "cloak line 3 0,-38 0,-48; steel half 15,-37 25,-20 27,18 18,20 19,-10; gold half 23,-14 25,-8", "",
        "helmet" },
    { "warrior guardian", "steel half 2,-46 18,-32 26,-8; steel half 3,-14 2,7; gold half 24,-14 26,-8",
        "steel half 22,-10 30,26", "helmet" },
    { "nobody", "gold half 0,-43 6,-30 6,-30 13,-38 13,-38 15,-29 15,-29 25,-36 25,-36 21,-15; cloak line 2.4 0,-24",
        "", "crown" },
    { "woman", "gold line 1.2 -20,-15 0,-12 20,-15; cloak line 2.4 0,-13" },
    { "archers", "straw half 6,-47 40,-12 38,-8 0,-13", "", "hat" },
    { "strategist", "trim half 16,-41 28,-30 27,-16 23,-9 0,-13; gold line 2.6 14,-20" },
    { "nobody", "cloth half 20,-36 29,-6 24,32 15,30 21,4 17,-12 0,-22", "cloth half 20,-30 29,38", "hood" },
    { "riders", "cloth half 14,-44 22,-24 0,-20; fur half 0,-27 10,-31 20,-29 28,-18 24,-8 10,-12" },
    { "riders", "trim half 14,-41 23,-27 23,-12 0,-17; steel half 25,-20 25,-9 0,-14; gold line 3 0,-30" },
    { "woman", "gold line 1.4 -20,-20 0,-17 20,-20", "trim half 20,-37 28,-8 34,40 0,44" },
    { "nobody", "cloak half 0,8 20,4 22,16 17,38 4,62", "", "masked" },
};

// Drawn after the eyes, so that the large dot of saltreach lies over one of them, and before the
// hair and the hat.
constexpr Part kMarks[] = {
    { "old", "shade lines 0.6 8,10 12,14; shade lines 0.5 5,6 10,6.5; shade line 0.5 -7,-11 7,-11" },
    { "old", "shade lines 0.6 8,10 12,14; shade lines 0.5 14,4 17,6" },
    { "", "" },
    { "young grown", "" },
    { "young", "shade lines 0.6 8,8; shade lines 0.6 11,7; shade lines 0.6 10,10; shade lines 0.6 13,9" },
    { "warrior commander", "lip line 0.7 7,-11 11,11" },
    { "saltreach", "ink line 0.6 -19,-12 19,6; ink line 4.4 8.5,1.5" },
    { "woman", "gold lines 1.6 18,10" },
};

// Mirrored, these are four corners, which the Pen leaves sharp. They reach past the picture's
// edges, where the Pen cuts them off.
constexpr std::string_view kSky = "sky half 99,-99 99,199";
constexpr std::string_view kBody
    = "cloth half 12,26 35,35 45,56 50,150; skin half 8,10 9,30 0,48; shade half 8,20 8,28 0,36";
constexpr std::string_view kEars = "skin lines 3 18,1 18,4";
// Written one by one, because a mirrored pair would stand at -8 and 8. The one at -7 is moved by
// 1, so that both eyes look the same way.
constexpr std::string_view kPupils = "iris line 2 -7,1.6; iris line 2 8,1.6; ink line 1 -7,1.6; ink line 1 8,1.6";

/// What tells a person from another: the hero whom a list names, or the name without what stands for the picture's use
/// and shape.
uint32_t hashOfPerson(const Name& name)
{
    // A hero named by a list counts before the file. "portrait hero_12 woman" and a file hero_12_y
    // both end as hero_12 and so give the same seed.
    const std::string& told = name.whole.find("hero_") == std::string::npos ? name.file : name.whole;
    const size_t hero = told.rfind("hero_");
    std::string person = told.substr(hero == std::string::npos ? 0 : hero);
    person = person.substr(0, person.find(' '));
    // Taken off one after another in this order: hero_3_icon_y loses _y and then _icon.
    for (const std::string_view ending : { "_y", "_f", "_j", "_h", "_r", "_l", "_icon", "_selected" })
        if (person.ends_with(ending))
            person.resize(person.size() - ending.size());
    return Name(person + person).hash; // twice: so the last letter changes all of it
}

/// Decides by chance, but the same each time.
struct Person {
    Name traits;
    std::minstd_rand random;

    // The standard fixes the numbers of minstd_rand, while its distributions may differ between
    // libraries, so a plain remainder keeps the picks equal. The list must not be empty, as its
    // size divides.
    template <class List> auto pick(const List& list) { return list[(random() >> 8) % std::size(list)]; }
    Paint pickPaint(const std::vector<uint32_t>& colors) { return Paint::hex(pick(colors)); }
    /// One of them, unless the picture's words tell which.
    void addTrait(const std::vector<std::string>& choices)
    {
        // Picked even when the name tells the trait, so that the picks after it stay the same.
        const std::string choice = pick(choices);
        if (std::ranges::none_of(choices, [this](const std::string& trait) { return traits.has(trait); }))
            traits.words.insert(choice);
    }
    Part choose(std::span<const Part> parts)
    {
        std::vector<Part> fitting;
        for (const Part& part : parts) {
            // This takes no random number, so the later picks of such a picture move up by one. A
            // part without a name is not found here, as no empty word gets into the traits.
            if (traits.has(part.name))
                return part;
            if (part.who.empty() || traits.fits(part.who))
                fitting.push_back(part);
        }
        return pick(fitting);
    }
};

Pen makePen(Canvas& canvas, const Name& name, Person& person)
{
    const Paint sky = person.pickPaint({ 0x7fa3a8, 0xc9a36b, 0xa3ad78, 0xb98a78, 0x8a94b5, 0xcdb083 });
    const Paint skin = person.pickPaint({ 0xf6d7b4, 0xf0c8a0, 0xe2b084, 0xc98f60, 0x9a6844, 0xf2cba6 });
    const Paint color = person.pickPaint({ 0x2b2320, 0x4a2f20, 0x7a4526, 0xb5562c, 0xd0a04a });
    // Picked for the young as well, and the colour above for the old, so that age does not shift
    // the paints after it.
    const Paint grey = person.pickPaint({ 0x8d8f94, 0xdcdad2, 0xb9b4aa });
    const Paint hair = person.traits.has("old") ? grey : color;
    const Paint trim = person.pickPaint({ 0xf0e4c6, 0x2f4763, 0x9cbfa4, 0x7c2f2a, 0x3f6b5c });
    const Paint cloak = person.pickPaint({ 0xb8402f, 0x2f6c8f, 0x6b4a8a, 0x3f7a4a });
    const Paint iris = person.pickPaint({ 0x5a3a22, 0x3f6f8f, 0x4f7a45, 0x3a2a20 });
    // value_or gets its argument worked out in either case, so random() is called even if a word
    // tells the colour.
    const Paint cloth = findColor(name).value_or(colorOfHash(static_cast<uint32_t>(person.random())));

    const bool isRound = name.file.ends_with("_y") || name.has("round");
    const float w = canvas.width, h = canvas.height;
    const bool isFree = name.has("free"); // shows both shoulders, and has no frame to fit
    // 100 by 100 gives 125, so a face of 36 units is 45 pixels wide. The higher 100 by 140 gives
    // 110.
    const float size = std::min(w, h) * (isFree ? 0.94f : h > w ? 1.1f : 1.25f);
    // The face's middle is 52 pixels down in a picture of 100 by 100, and 0.46 * 110 = 50.6 in one
    // of 100 by 140. A tone used in the tables needs an entry in outlined or plain, or Pen::fill
    // throws when it is drawn. The side is picked here, so before the parts.
    return { .canvas = canvas,
        .middle = { w / 2, std::min(h * 0.52f, size * 0.46f) },
        .unit = size / 100,
        .side = person.pick(std::array { -1.0f, 1.0f }),
        .radius = isRound ? w
            : isFree      ? 0
                          : size * (h > w ? 0.05f : 0.11f),
        .outlined = { { "skin", skin }, { "hair", hair }, { "cloth", cloth }, { "trim", trim }, { "cloak", cloak },
            { "gold", kGold }, { "steel", Paint::hex(0xb4c0cc) }, { "leather", Paint::hex(0x8a5a34) },
            { "fur", Paint::hex(0x9c7d5c) }, { "straw", Paint::hex(0xd8bd84) } },
        .plain = { { "sky", sky.lighter(0.1f) }, { "far", sky.darker(0.18f) }, { "sun", sky.lighter(0.35f) },
            { "ink", kInk }, { "white", Paint::hex(0xfbf4e6) }, { "iris", iris }, { "brow", hair.darker(0.35f) },
            { "shade", skin.mixed(Paint::hex(0x7a3a20), 0.45f) }, { "blush", Paint::hex(0xd0604a, 0.22f) },
            { "lip", skin.mixed(Paint::hex(0x9c2f2a), 0.6f) } } };
}

} // namespace

void paintPortrait(Canvas& canvas, const Name& name)
{
    Person person { name, std::minstd_rand(hashOfPerson(name)) };
    // kCuts has rows for man and woman only, so one of the two words must be there.
    if (!name.has("woman"))
        person.traits.words.insert("man");
    // Repeated words weigh the choice: two in five are young, two grown and one old.
    person.addTrait({ "young", "young", "grown", "grown", "old" });
    person.addTrait({ "warrior", "strategist", "guardian", "commander" });
    person.addTrait({ "swordsmen", "spearmen", "riders", "archers" });
    const Pen pen = makePen(canvas, name, person);
    // The beard is chosen last: a woman's cheeks take no pick, and nothing after them could shift.
    const Part place = person.choose(kPlaces), arm = person.choose(kArms), dress = person.choose(kDresses),
               jaw = person.choose(kJaws), eyes = person.choose(kEyes), brows = person.choose(kBrows),
               nose = person.choose(kNoses), mouth = person.choose(kMouths), cut = person.choose(kCuts),
               hat = person.choose(kHats), mark = person.choose(kMarks),
               beard = name.has("woman") ? kCheeks : person.choose(kBeards);
    // The place was chosen even so, and leaving it undrawn changes no other pick.
    if (!name.has("free"))
        for (const std::string_view pieces : { kSky, place.pieces })
            pen.draw(pieces);
    // The back of hair and hat comes before the body, the neck before the jaw, and the long beard
    // before the mouth, which has to stay visible.
    for (const std::string_view pieces :
        { arm.pieces, cut.behind, hat.behind, kBody, dress.pieces, kEars, jaw.pieces, beard.behind })
        pen.draw(pieces);
    for (const std::string_view pieces :
        { nose.pieces, mouth.pieces, beard.pieces, eyes.behind, kPupils, eyes.pieces, brows.pieces, mark.pieces })
        pen.draw(pieces, 1.5f); // to where the face looks
    // Hair and hat sit on the head and not on the face, so they get no turn. They come last to lie
    // over brows and marks.
    for (const std::string_view pieces : { cut.pieces, hat.pieces })
        pen.draw(pieces);
    if (name.isPressed())
        canvas.fill(ring(canvas, 0, pen.unit * 6, pen.unit * 5), kGold.lighter(0.3f), kGold);
}
