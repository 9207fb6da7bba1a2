// Plays the sample game's music and sounds into files: every ".ogg" that the given tables name.

#include "Score.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <set>
#include <stdexcept>
#include <string>
#include <vorbis/vorbisenc.h>

namespace fs = std::filesystem;

namespace {

using Frame = std::array<float, 2>; // left and right
using Sound = std::vector<Frame>;

// --- Reading the score

constexpr size_t kBar = 8; // steps

// The pitch is in Hz, and the start counts in seconds from the beginning of the piece, not of the
// phrase. The volume is a factor from above 0 up to 1.
struct Note {
    float pitch, start, seconds, volume;
};

/// The first steps of notes that are played again and again.
std::string stepsOf(std::string_view notes, size_t count)
{
    std::string steps(notes);
    std::erase(steps, ' ');
    // Doubling keeps the pattern's period: 8 steps become 16, and a phrase of 13 takes the first
    // 13 of them. At least one step must be left once the blanks are gone, or this would never
    // end.
    while (steps.size() < count)
        steps += steps;
    return steps.substr(0, count);
}

/// In Hz. A digit counts white keys from the lowest note of the chord.
float pitchOf(char note, char chord, int halfTones)
{
    constexpr int kWhiteKeys[] = { 0, 2, 4, 5, 7, 9, 11 };
    // Counts white keys from the lower C: C is 0, A is 5, c is 7 and a is 12.
    const auto keyOf = [](char name) { return name >= 'a' ? (name - 'a' + 5) % 7 + 7 : (name - 'A' + 5) % 7; };
    // Digits sort before letters. So do "-" and ".", which the caller has to skip beforehand. Over
    // the chord A, the digit 4 gives key 5 + 4 = 9, which is the third white key of the next
    // octave: 4 + 12 = 16 half-tones above C, an E.
    const int key = note <= '9' ? keyOf(chord) + note - '0' : keyOf(note);
    return 261.63f * std::exp2(static_cast<float>(kWhiteKeys[key % 7] + key / 7 * 12 + halfTones) / 12);
}

size_t lengthOf(const Phrase& phrase) { return phrase.melody.size() - std::ranges::count(phrase.melody, ' '); }

/// All that a voice plays.
std::vector<Note> notesOf(const Piece& piece, const Voice& voice)
{
    std::vector<Note> notes;
    const size_t length = lengthOf(piece.phrases[0]);
    for (size_t turn = 0; turn < piece.form.size(); ++turn) {
        const Phrase& phrase = piece.phrases[piece.form[turn] - 'A'];
        const std::string steps = stepsOf(voice.notes.empty() ? phrase.melody : voice.notes, length);
        // Past the end of the string its last digit stays. The digit is squared below, so that a 6
        // gives 0.44 of the full volume and not 0.67.
        const float loudness = static_cast<float>(voice.loudness[std::min(turn, voice.loudness.size() - 1)] - '0') / 9;
        for (size_t i = 0; i < length; ++i) {
            if (steps[i] == '-' || steps[i] == '.' || loudness == 0)
                continue;
            // A note lasts until the next sign that is not a dash, be it a note or a silence. If
            // none follows, the search gives npos, and the minimum ends the note with its phrase.
            const size_t end = std::min(steps.find_first_not_of('-', i + 1), length);
            const char chord = phrase.chords[i / kBar % phrase.chords.size()];
            const float accent = i % kBar == 0 ? 1 : 0.85f;
            notes.push_back({ .pitch = pitchOf(steps[i], chord, piece.key + 12 * voice.octave),
                .start = static_cast<float>(turn * length + i) * piece.step,
                .seconds = static_cast<float>(end - i) * piece.step,
                .volume = loudness * loudness * accent });
        }
    }
    return notes;
}

// --- Playing it

/// What rings beyond the end sounds at the beginning.
void add(Sound& sound, const Samples& note, float start, float volume, float side)
{
    constexpr float kEdge = kRate * 0.002f; // nothing begins or ends at once
    // The squares of both sides add up to the square of the volume, so a voice keeps its power
    // wherever it stands. In the middle each ear gets 0.71 of it.
    const Frame volumes { volume * std::sqrt((1 - side) / 2), volume * std::sqrt((1 + side) / 2) };
    size_t place = static_cast<size_t>(start * kRate) % sound.size();
    for (size_t i = 0; i < note.size(); ++i) {
        // The edge is 64 samples long: sample 16 is played at a quarter of its volume, and the
        // last one at 1/64.
        const float edge = std::min({ static_cast<float>(i), static_cast<float>(note.size() - i), kEdge }) / kEdge;
        for (int ear = 0; ear < 2; ++ear)
            sound[place][ear] += edge * volumes[ear] * note[i];
        place = place + 1 == sound.size() ? 0 : place + 1;
    }
}

Sound perform(const Piece& piece)
{
    constexpr float kRinging = 3; // seconds after the last step
    const float seconds = static_cast<float>(piece.form.size() * lengthOf(piece.phrases[0])) * piece.step;
    // A loop gets exactly the length of its steps, so that its end meets its beginning on the
    // beat. What rings longer is wrapped round by add().
    Sound sound(static_cast<size_t>((seconds + (piece.loops ? 0 : kRinging)) * kRate));
    // Begins with the same seed for each piece, so its draws do not depend on which pieces were
    // made before it.
    std::minstd_rand random;
    const auto upTo = [&random](float most) { return most * static_cast<float>(random() % 100) / 100; };
    for (const Voice& voice : piece.voices)
        if (voice.instrument)
            for (const Note& note : notesOf(piece, voice)) {
                const float late = piece.loops ? upTo(0.01f) : 0; // musicians are no clocks
                add(sound, voice.instrument(note.pitch, note.seconds), note.start + late,
                    note.volume * (1 - upTo(0.15f)), voice.side);
            }
    return sound;
}

/// Eight echoes that feed each other. Those of a loop's end are still heard at its beginning.
void addHall(Sound& sound, const Piece& piece)
{
    // No two of these lengths share a factor, which keeps the echoes from falling together again
    // and again.
    constexpr size_t kWays[] = { 887, 1031, 1187, 1327, 1481, 1637, 1789, 1973 }; // in samples
    constexpr float kKept = 0.8f, kBrightness = 0.65f;
    struct Echo {
        Samples way;
        size_t place = 0;
        float heard = 0;
    };
    std::vector<Echo> echoes;
    for (const size_t way : kWays)
        echoes.push_back({ Samples(way) });
    // A loop's last three seconds run through the echoes first, without being changed, to fill
    // them. That is long enough: even the longest way is passed 48 times by then, and 0.8 to the
    // power of 48 is about 0.00002.
    const size_t before = piece.loops ? std::min<size_t>(sound.size(), 3 * kRate) : 0;
    for (size_t count = 0; count < before + sound.size(); ++count) {
        Frame& frame = sound[count < before ? sound.size() - before + count : count - before];
        // Four echoes feed on each ear and add to the same frame. Without this copy the later ones
        // would take in what the earlier ones have just added.
        const Frame played = frame;
        float sum = 0;
        for (Echo& echo : echoes)
            sum += echo.heard += kBrightness * (echo.way[echo.place] - echo.heard);
        for (size_t i = 0; i < echoes.size(); ++i) {
            Echo& echo = echoes[i];
            // Taking a quarter of the sum from each of the eight mixes them without changing their
            // total power, so kKept, being below 1, makes them die away. The sum has to be
            // complete before the first way is written.
            echo.way[echo.place] = played[i % 2] + kKept * (echo.heard - sum / 4);
            echo.place = echo.place + 1 == echo.way.size() ? 0 : echo.place + 1;
            if (count >= before)
                frame[i % 2] += piece.hall * echo.heard;
        }
    }
}

void setLoudness(Sound& sound, float decibels)
{
    constexpr size_t kPart = kRate / 4;
    constexpr float kHighest = 0.9f;
    const auto powerOf = [](Frame frame) { return (frame[0] * frame[0] + frame[1] * frame[1]) / 2; };
    float power = 0, loudest = 0, highest = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        // A running mean over the last quarter of a second: the newest frame comes in, and the one
        // that drops out is taken off. A shorter sound is still divided by the whole quarter, and
        // so counts as softer.
        power += (powerOf(sound[i]) - (i >= kPart ? powerOf(sound[i - kPart]) : 0)) / kPart;
        loudest = std::max(loudest, power);
        highest = std::max({ highest, std::abs(sound[i][0]), std::abs(sound[i][1]) });
    }
    // The smaller factor wins. At -20 decibels the aim is 0.1, so a loudest part of 0.2 asks for
    // 0.5; but if the highest sample is 2.5, only 0.36 keeps it within kHighest.
    const float volume = std::min(std::pow(10.0f, decibels / 20) / std::sqrt(loudest), kHighest / highest);
    for (Frame& frame : sound)
        frame = { volume * frame[0], volume * frame[1] };
}

void cutSilence(Sound& sound)
{
    constexpr float kSilence = 0.002f;
    const auto isHeard = [](Frame frame) { return std::max(std::abs(frame[0]), std::abs(frame[1])) > kSilence; };
    // The base of a reverse iterator is the place after the frame it found, so the last heard
    // frame stays. If none is heard, the whole sound goes, and the fade below has nothing to do.
    sound.erase(std::find_if(sound.rbegin(), sound.rend(), isHeard).base(), sound.end());
    const size_t fade = std::min<size_t>(sound.size(), kRate / 20);
    for (size_t i = 0; i < fade; ++i)
        for (float& sample : sound[sound.size() - 1 - i])
            sample *= static_cast<float>(i) / static_cast<float>(fade);
}

// --- Files

bool writeOgg(const fs::path& path, const Sound& sound, bool loops)
{
    constexpr float kQuality = -0.1f; // the smallest files
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, kRate, kQuality) != 0)
        return false;
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::ofstream file(path, std::ios::binary);
    const auto flush = [&] {
        for (ogg_page page; ogg_stream_flush(&stream, &page);) {
            file.write(reinterpret_cast<const char*>(page.header), page.header_len);
            file.write(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers)
        ogg_stream_packetin(&stream, &header);
    // The three headers get pages of their own, as the format demands that sound begins on a new
    // page.
    flush();

    // It is fed beyond the end, and so knows how the wave goes on: a loop has no seam.
    constexpr size_t kPortion = 4096;
    const auto length = static_cast<ogg_int64_t>(sound.size());
    bool isDone = false;
    for (size_t start = 0; !isDone; start += kPortion) {
        float** const sides = vorbis_analysis_buffer(&encoder, kPortion);
        for (size_t i = 0; i < kPortion; ++i)
            for (int ear = 0; ear < 2; ++ear)
                sides[ear][i] = loops || start + i < sound.size() ? sound[(start + i) % sound.size()][ear] : 0;
        vorbis_analysis_wrote(&encoder, kPortion);
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; !isDone && vorbis_bitrate_flushpacket(&encoder, &packet);) {
                // The position counts the samples up to the end of this packet. The first packet
                // to reach the length is marked as the last, and its position is set back to the
                // length, which tells a player to drop the surplus. Later packets are not taken.
                isDone = packet.granulepos >= length;
                packet.e_o_s = isDone;
                packet.granulepos = std::min(packet.granulepos, length);
                ogg_stream_packetin(&stream, &packet);
            }
        }
    }
    flush();

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file.flush().good();
}

void collectNames(const char* path, std::set<std::string>& names)
{
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (const size_t ending = line.find(".ogg"); ending != std::string::npos) {
            // Without any of these signs before the name, npos + 1 is 0 and the name begins with
            // the line. From "a,b/click.ogg" it takes "click".
            const size_t start = line.find_last_of(",=/ ", ending) + 1;
            names.insert(line.substr(start, ending - start));
        }
}

void make(const std::string& name, const fs::path& output)
{
    const auto piece = std::ranges::find(allPieces(), name, &Piece::name);
    if (piece == allPieces().end())
        throw std::runtime_error("a table names " + name + ".ogg, which tools/sounds/Score.cpp lacks");
    // The order matters: the hall adds to the loudness, so it comes before the measuring, and
    // silence is judged by the final volume. Loops are not cut, since that would break their beat.
    Sound sound = perform(*piece);
    addHall(sound, *piece);
    setLoudness(sound, piece->loudness);
    if (!piece->loops)
        cutSilence(sound);
    if (!writeOgg(output / (name + ".ogg"), sound, piece->loops))
        throw std::runtime_error("cannot write " + name + ".ogg");
}

} // namespace

int main(int count, char** arguments)
try {
    if (count < 3) {
        std::fprintf(stderr, "usage: %s OUTPUT TABLE...\n", arguments[0]);
        return 2;
    }
    std::set<std::string> names;
    for (int i = 2; i < count; ++i)
        collectNames(arguments[i], names);
    fs::create_directories(arguments[1]);
    for (const std::string& name : names)
        make(name, arguments[1]);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
