/*
 * Keeps the whole score as constant data: pieces that loop, and sounds that play once. The form of
 * a piece names its phrases by letter, and its voices play through them side by side. A voice with
 * notes of its own repeats those over the chords, and one without follows the melody.
 * hasEvenPhrases() goes through the table while it compiles, so a phrase of the wrong length stops
 * the build instead of shifting the music. Readers reach the table through allPieces(), as a view
 * that copies nothing.
 */
#include "Score.h"

#include <algorithm>

namespace {

/// Once in eight bars: on the first step, and on the last one, which leads to what follows.
constexpr std::string_view kOpening = "0------- -------- -------- -------- -------- -------- -------- --------";
// The c is a letter and keeps its pitch whatever the chord is, while the 0 of kOpening follows the
// chord of its bar. The dashes in front of the c hold nothing, since a phrase takes over no note
// from the one before: they are as silent as dots. Both patterns have 64 steps, as have the
// phrases of the pieces that use them. In a shorter phrase the pattern is cut at the end, and the
// c would never sound.
constexpr std::string_view kPickup = "-------- -------- -------- -------- -------- -------- -------- -------c";

// Fields that an entry leaves out keep their defaults from Score.h. An entry has room for four
// phrases and ten voices; music_battle fills both, so one more there needs larger arrays. Loudness
// goes by the turns of the form, not by its letters: in music_city, with the form ABCDB, the
// flute's 05607 rests for A, plays the first B at 5 and the last B at 7. The same piece lasts 5
// phrases of 64 steps of 0.35 seconds, which is 112 seconds. Names must differ, because a search
// by name takes the first match.
constexpr Piece kPieces[] = {
    // --- Music

    // The home city has two pieces. In this one a zither sings, and a flute answers.
    { .name = "music_city", .step = 0.35f, .hall = 0.22f, .key = 2, .loops = true, .form = "ABCDB",
        .phrases = {
            { "e--ga-g- e-d-c--- c-d-c-A- d------- e--ga-g- a-g-e-d- A-c-d-e- c-------", "CAFGCAGC" },
            { "e-gaa-g- e-edc--- c-dcA-c- d---e-d- e-gaa-g- a-gee-d- A-cdd-e- c-------", "CAFGCAGC" },
            { "a---g-a- g-e-d-e- d-e-g-a- g------- a---g-a- g-e-d-c- c-d-c-A- d-------", "ACDGACFG" },
            { "A---c-d- e---d-c- A---G-A- c------- d---e-g- e---d-c- A-c-d-c- d-------", "FCFCGAFG" },
        },
        .voices = {
            { zither, 0, -0.2f, "98698" },
            { flute, 0, 0.3f, "05607" },
            { zither, -1, 0.4f, "5", "0-4-7-4- 0-7-4-7-" },
            { strings, -1, -0.4f, "23434", "0-------" },
            { strings, -1, 0.4f, "23434", "4-------" },
            { bass, -2, 0, "7787", "0-----4-" },
            { wood, 1, 0.5f, "04404", "....e.c." },
            { bell, 1, -0.5f, "5", "7------- -------- -------- --------" },
            { sweep, 0, 0.4f, "6606", kPickup },
        } },

    // In the other one the lutes play in the evening.
    { .name = "music_garden", .step = 0.32f, .hall = 0.25f, .key = -3, .loops = true, .form = "ABAC",
        .phrases = {
            { "c-ccd-e- g---e-g- a---g-e- d------- c-ccd-e- g---a-g- e-d-c-d- c-------", "CCAGCAGC" },
            { "G---A-c- d---c-A- c---d-e- d------- e---g-a- g---e-d- c-d-e-d- c-------", "CFAGACGC" },
            { "a-aag-e- g---e-d- e-eed-c- A------- A-c-d-e- g---e-g- a-g-e-g- d-------", "ACAFDCAG" },
        },
        .voices = {
            { lute, 0, -0.3f, "9898" },
            { flute, 0, 0.3f, "0657" },
            { zither, -1, 0.4f, "5", "0---4-7- --4-0---" },
            { strings, -1, -0.4f, "0333", "0-------" },
            { strings, -1, 0.4f, "0333", "4-------" },
            { bass, -2, 0, "7778", "0---0-4-" },
            { wood, 1, 0.5f, "3443", "c...c.e." },
            { sweep, 0, 0.2f, "606", kPickup },
        } },

    // The world map: wide steps over a slow ground.
    { .name = "music_land", .loudness = -20, .step = 0.38f, .hall = 0.3f, .loops = true, .form = "ABCB",
        .phrases = {
            { "A---d--- e-d-A--- G-A-c-d- A------- A---d--- e-g-a--- g-e-d-c- d-------", "DACFDACD" },
            { "A--cd--- e-gdA--- G-Acd-e- A---c-A- A--cd--- e-g-a-g- a-g-e-dc d-------", "DACFDACD" },
            { "a-----g- e---d--- c-d-e-g- e------- a-----g- e-g-a--- g-e-d-c- A-------", "DCACFAGD" },
        },
        .voices = {
            { flute, 0, -0.2f, "8067" },
            { zither, 0, 0.3f, "0967" },
            { strings, 0, 0, "0030" },
            { strings, -1, -0.4f, "4445", "0-------" },
            { strings, -1, 0.4f, "4445", "4-------" },
            { zither, -1, 0.5f, "5665", "0---4--- 7---4---" },
            { bass, -2, 0, "889", "0-------" },
            { drum, -2, 0, "6678", "D------- ....D.D-" },
            { gong, -1, -0.3f, "6", kOpening },
        } },

    // The map at war, and the deployment before a battle: a march.
    { .name = "music_war", .loudness = -21, .step = 0.3f, .hall = 0.25f, .loops = true, .form = "ABCB",
        .phrases = {
            { "D-D-A--- c-A-G-A- D-D-A--- G------- D-D-A--- c-d-e-d- c-A-G-E- D-------", "DFDCDACD" },
            { "D-DEA--- c-AGG-A- D-DEA-c- G---A-G- D-DEA--- c-dee-d- c-AGG-E- D-------", "DFDCDACD" },
            { "d---e--- d-c-A--- c---d--- c-A-G--- A---c--- d-e-g-e- d-c-A-c- d-------", "GFACFCAD" },
        },
        .voices = {
            { horn, 0, -0.2f, "7065" },
            { lute, 0, 0.3f, "0979" },
            { strings, 0, 0, "003" },
            { strings, -1, -0.4f, "334", "0---0---" },
            { strings, -1, 0.4f, "334", "4---4---" },
            { bass, -2, 0, "78", "0---0-4-" },
            { drum, -2, 0, "889", "D---D--- D---D-DD" },
            { drum, 0, 0.3f, "445", "..E...E. ..E.E.EE" },
            { gong, -1, -0.3f, "6", kOpening },
        } },

    // Battles: the drums drive, the lute runs, and the horns call.
    { .name = "music_battle", .step = 0.2f, .hall = 0.18f, .loops = true, .form = "ABCDBC",
        .phrases = {
            { "A-AcA-GA e-d-c-A- A-AcA-GA c-d-e--- e-edc-de a-g-e-d- c-dcA-GA A-------", "AAFCADGA" },
            { "A-AcA-GA e-d-c-A- A-AcA-GA c-d-e-g- a-age-ga g-e-d-e- c-dcA-GA A---A-A-", "AAFCAGFA" },
            { "a---e--- g---d--- e-d-c-d- e------- a---e--- g---a--- g-e-d-e- a-------", "AGCAACGA" },
            { "A-----G- A-----c- A-----G- E------- A-----c- d-----e- g-----e- d-e-----", "AFAEADGE" },
        },
        .voices = {
            { lute, 0, -0.3f, "998698" },
            { horn, -1, 0.2f, "007507" },
            { flute, 0, 0.4f, "003050" },
            { strings, -1, -0.4f, "333535", "0-------" },
            { lute, -1, 0.4f, "556056", "0-0-4-0-" },
            { bass, -2, 0, "667567", "0-007-0-" },
            { drum, -2, -0.1f, "89989", "A--AA-A- A--AA-AA" },
            { drum, 0, 0.3f, "45525", "..E...EE ..E..EGE" },
            { wood, 1, 0.5f, "454445", "c.ccc.c." },
            { gong, -1, -0.3f, "767767", kOpening },
        } },

    // The halls of nation and guild, and the story: bells and slow strings.
    { .name = "music_hall", .loudness = -20, .step = 0.45f, .hall = 0.35f, .key = -2, .loops = true, .form = "ABA",
        .phrases = {
            { "c---d--- e---d-c- d---A--- G------- c---d--- e---g--- e-d-c-d- c-------", "CADGFCGC" },
            { "g---e--- d---c--- d---e--- A------- g---a--- g---e--- d-e-d-A- c-------", "CFGFCAGC" },
        },
        .voices = {
            { flute, 0, -0.2f, "057" },
            { zither, 0, 0.2f, "976" },
            { strings, -1, -0.5f, "4", "0-------" },
            { strings, -1, 0.5f, "4", "4-------" },
            { strings, 0, 0, "033", "0-------" },
            { zither, -1, 0.4f, "665", "0---4--- 7-------" },
            { bass, -2, 0, "8", "0-------" },
            { bell, 0, -0.3f, "5", "7------- --------" },
            { drum, -2, 0, "678", "G------- -------- G------- ....G.G-" },
        } },

    // Campaigns: a light step.
    { .name = "music_campaign", .step = 0.28f, .hall = 0.2f, .key = 5, .loops = true, .form = "ABAB",
        .phrases = {
            { "c-c-d-e- g---e--- a-g-e-d- e------- c-c-d-e- g---a--- g-e-d-e- c-------", "CGAACAGC" },
            { "e-e-d-c- A---c--- d-d-c-A- G------- A-A-c-d- e---g--- a-g-e-g- d-------", "AFDCFCAG" },
        },
        .voices = {
            { lute, 0, -0.3f, "9899" },
            { flute, 0, 0.3f, "0566" },
            { zither, -1, 0.4f, "5", "0-4-7-4- 0-4-7-7-" },
            { strings, -1, -0.4f, "0334", "0-------" },
            { strings, -1, 0.4f, "0334", "4-------" },
            { bass, -2, 0, "667", "0---4---" },
            { drum, -2, 0, "667", "G-----G- G---G---" },
            { wood, 1, 0.5f, "4", "..e...ee" },
        } },

    // The login, where the game plays softly.
    { .name = "music_login", .loudness = -14, .step = 0.38f, .hall = 0.3f, .loops = true, .form = "ABA",
        .phrases = {
            { "G---c--- d-e-g--- e---d-c- A------- G---c--- d-e-a--- g-e-d-e- c-------", "CGAFCAGC" },
            { "a---g-e- g---e-d- e---d-c- d------- a---g-e- g---a--- g-e-d-c- d-------", "ACAGAFCG" },
        },
        .voices = {
            { zither, 0, -0.2f, "97" },
            { flute, 0, 0.3f, "07" },
            { horn, -1, 0, "004" },
            { strings, -1, -0.4f, "34", "0-------" },
            { strings, -1, 0.4f, "34", "4-------" },
            { zither, -1, 0.4f, "6", "0-4-7-4-" },
            { bass, -2, 0, "78", "0-----4-" },
            { drum, -2, 0, "567", "G------- ....G.G-" },
            { bell, 1, -0.5f, "5", "7------- -------- -------- --------" },
            { sweep, 0, 0.4f, "606", kPickup },
        } },

    // --- What the player does

    { .name = "click", .loudness = -32, .hall = 0, .phrases = { { "a" } }, .voices = { { wood } } },
    { .name = "select", .loudness = -27, .phrases = { { "e.a" } }, .voices = { { zither }, { wood } } },
    { .name = "equip", .loudness = -27, .step = 0.05f, .phrases = { { "e..a" } },
        .voices = { { blade, 1, 0.2f, "6" }, { wood, -1, -0.2f, "8", "c..." }, { feet, 0, 0, "5", "...c" } } },
    { .name = "gain", .loudness = -28, .step = 0.045f, .phrases = { { "g..e.a...e..g" } },
        .voices = { { coin, 2, -0.3f }, { coin, 2, 0.3f, "7", ".a..d..g" } } },
    { .name = "draw", .loudness = -24, .hall = 0.3f, .phrases = { { "c---e---" } },
        .voices = { { sweep }, { sweep, 1, 0.4f, "6", "--c-----" }, { bell, 1, -0.3f, "6", "....g---" } } },
    { .name = "build", .loudness = -24, .phrases = { { "c...c...c" } },
        .voices = { { wood, -1 }, { coin, 1, 0.2f, "5" }, { drum, -2, 0, "6" } } },
    { .name = "drill", .loudness = -23, .step = 0.09f, .phrases = { { "C..CC.C-" } },
        .voices = { { drum, -1 }, { wood, 1, 0.3f, "4" }, { man, -1, -0.3f, "6", "......G-" } } },
    { .name = "guide", .loudness = -27, .step = 0.12f, .phrases = { { "e-g-" } },
        .voices = { { flute, 0, 0, "8" }, { bell, 1, 0, "4" } } },

    // --- What happens

    { .name = "star", .loudness = -25, .hall = 0.3f, .phrases = { { "g.c" } }, .voices = { { bell, 1 }, { zither } } },
    { .name = "level_up", .hall = 0.3f, .phrases = { { "GAcdeg------" } },
        .voices = { { zither, 0, -0.2f }, { horn, 0, 0, "6", "......c-----" }, { horn, 0, 0.2f, "5", "......e-----" },
            { bell, 1, 0, "5", "......g-----" } } },
    { .name = "win", .step = 0.11f, .hall = 0.3f, .phrases = { { "ccc-e-c-e-g---------" } },
        .voices = { { horn, 0, -0.2f }, { horn, 0, 0.3f, "7", "GGG-c-G-c-e---------" },
            { drum, -1, 0, "8", "CCC-C-C-C-C-CCC-----" }, { gong, 0, 0, "5", "..........C---------" } } },
    { .name = "lose", .loudness = -23, .step = 0.2f, .hall = 0.35f, .phrases = { { "a-g-e-d-c-A-----" } },
        .voices = { { flute, -1, -0.2f, "8" }, { strings, -1, 0.2f, "5" }, { drum, -1, 0, "6", "C---C---C-C-----" } } },
    { .name = "horn", .step = 0.12f, .hall = 0.35f, .phrases = { { "C--G--------" } },
        .voices = { { horn, -1, -0.2f }, { horn, 0, 0.2f, "4" } } },
    { .name = "march", .loudness = -30, .step = 0.13f, .hall = 0.05f, .loops = true, .form = "AA",
        .phrases = { { "C...D...C...D..." } },
        .voices = { { feet, 0, -0.5f, "9" }, { feet, 0, 0.5f, "7", ".C...D.." }, { feet, 1, 0, "5", "D...C..." },
            { drum, -1, 0, "34", "C......." } } },
    { .name = "cart", .loudness = -30, .step = 0.12f, .hall = 0.05f, .loops = true, .form = "AA",
        .phrases = { { "c.e...c.e..." } },
        .voices = { { wood, -1, -0.3f, "6" }, { feet, 0, 0.3f, "76", "C--D--" },
            { wind, -1, 0, "2", "C-----------" } } },

    // --- Fights

    { .name = "fight", .loudness = -27, .step = 0.06f, .phrases = { { "e..a.c" } },
        .voices = { { blade, 1, 0.2f }, { drum, -1, 0, "6", "C..C.." } } },
    { .name = "skill_blow", .step = 0.06f, .phrases = { { "c---...." } },
        .voices = { { wind, 0, -0.3f, "8" }, { drum, -1, 0, "9", "....C..." }, { blade, 0, 0.2f, "7", "....e..." } } },
    { .name = "skill_arrows", .loudness = -25, .step = 0.05f, .phrases = { { "c----.....d----....." } },
        .voices = { { wind, 1, -0.6f, "8" }, { wind, 1, 0.5f, "7", "...e----............" },
            { wind, 1, 0, "7", "......a----........." }, { wood, 0, 0, "6", ".....c..e..a...c...." } } },
    { .name = "skill_call", .step = 0.1f, .hall = 0.3f, .phrases = { { "G-c-----" } },
        .voices = { { horn }, { man, -1, -0.3f, "6", "..G-----" }, { drum, -1, 0, "8", "C-C-----" } } },
    { .name = "skill_shields", .step = 0.07f, .phrases = { { "c..c..c" } },
        .voices = { { blade, 0, 0, "7" }, { drum, -2 }, { wood, -1 } } },
    { .name = "voice_man", .loudness = -25, .hall = 0.08f, .phrases = { { "E---" } }, .voices = { { man, -1 } } },
    { .name = "voice_woman", .loudness = -25, .hall = 0.08f, .phrases = { { "E---" } }, .voices = { { woman } } },
    { .name = "cry_man", .loudness = -26, .hall = 0.1f, .phrases = { { "A-E-C---" } }, .voices = { { man, -1 } } },
    { .name = "cry_woman", .loudness = -26, .hall = 0.1f, .phrases = { { "A-E-C---" } }, .voices = { { woman } } },
};

/// A step too many or too few would shift all that follows.
constexpr bool hasEvenPhrases(const Piece& piece)
{
    // Goes by the form and not by the array, so the empty phrases that most entries leave at the
    // end do no harm. A form with the single letter A compares its phrase with itself, and passes
    // as soon as the melody has any sign at all.
    return std::ranges::all_of(piece.form, [&piece](char phrase) {
        // A is phrase 0 and D is phrase 3. A letter outside that range would read beyond the
        // array, which is not allowed in a constant expression, so such a form does not compile
        // either.
        const std::string_view melody = piece.phrases[phrase - 'A'].melody;
        // A letter whose phrase was not filled in finds an empty melody and is refused first. The
        // sizes include the blanks between bars, so phrases must agree in those too: eight bars
        // are 64 steps and 7 blanks, 71 signs in all. The first phrase is the measure because the
        // player takes the length of every turn from it, whichever phrase that turn plays.
        return !melody.empty() && melody.size() == piece.phrases[0].melody.size();
    });
}
// Only melodies need this check. A voice's own notes may be shorter or longer than the phrase,
// because they are repeated and then cut to its length: in "gain" a pattern of 8 steps serves a
// melody of 13. Chords are taken in turn and begin again when they run out, so a sound that names
// none has the chord C in each bar.
static_assert(std::ranges::all_of(kPieces, hasEvenPhrases));

} // namespace

// The view points into an array that lives as long as the program, so it and its iterators can be
// kept. Two calls give views of the same array, and iterators from one can be compared with those
// from the other.
std::span<const Piece> allPieces() { return kPieces; }
