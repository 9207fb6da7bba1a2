// Makes the sample game's sounds: a few plucked notes for every ".ogg" that the given files name.

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <numbers>
#include <random>
#include <set>
#include <string>
#include <vector>
#include <vorbis/vorbisenc.h>

namespace fs = std::filesystem;

namespace {

constexpr int kRate = 22050;

using Samples = std::vector<float>;

struct Tune {
    std::string_view word; // of the file's name
    std::string_view notes; // digits: steps of the scale
    float beat; // seconds
    float ring; // how long a note sounds
};

constexpr Tune kTunes[] = {
    { "click", "8", 0, 0.06f },
    { "select", "79", 0.04f, 0.1f },
    { "gain", "689", 0.06f, 0.25f },
    { "level_up", "35689", 0.08f, 0.4f },
    { "win", "55789", 0.14f, 0.6f },
    { "lose", "5320", 0.22f, 0.6f },
    { "horn", "0335", 0.16f, 0.5f },
    { "march", "0101", 0.12f, 0.1f },
    { "build", "222", 0.14f, 0.06f },
    { "fight", "103", 0.07f, 0.15f },
};

/// Five notes to the octave: they sound well in any order.
float pitchOf(int step)
{
    constexpr int kHalfTones[] = { 0, 2, 4, 7, 9 };
    const int halfTones = step / 5 * 12 + kHalfTones[step % 5];
    return 262 * std::exp2(static_cast<float>(halfTones) / 12);
}

/// What rings beyond the end sounds at the beginning, so that music loops without a gap.
void pluck(Samples& samples, float start, float pitch, float ring, float volume)
{
    const auto first = static_cast<size_t>(start * kRate);
    for (size_t i = 0; i < static_cast<size_t>(ring * kRate); ++i) {
        const float time = static_cast<float>(i) / kRate;
        const float phase = 2 * std::numbers::pi_v<float> * pitch * time;
        const float left = 1 - time / ring;
        const float loudness = volume * std::min(time * 300, 1.0f) * left * left * left;
        samples[(first + i) % samples.size()] += loudness * (std::sin(phase) + 0.3f * left * std::sin(2 * phase));
    }
}

Samples play(const Tune& tune)
{
    Samples samples(static_cast<size_t>((tune.beat * static_cast<float>(tune.notes.size()) + tune.ring) * kRate));
    float start = 0;
    for (const char note : tune.notes) {
        pluck(samples, start, pitchOf(note - '0'), tune.ring, 0.3f);
        start += tune.beat;
    }
    return samples;
}

/// A melody that wanders over a slow bass.
Samples playMusic(std::minstd_rand& random, float beat)
{
    constexpr int kBeats = 24;
    Samples samples(static_cast<size_t>(kBeats * beat * kRate));
    for (int i = 0, step = 4; i < kBeats; ++i) {
        const float start = static_cast<float>(i) * beat;
        step = std::abs(step + static_cast<int>(random() % 5) - 2) % 9;
        if (i % 4 == 0)
            pluck(samples, start, pitchOf(i % 8 ? 3 : 0) / 2, beat * 4, 0.14f);
        if (i % 8 != 7)
            pluck(samples, start, pitchOf(step), beat * 3, 0.11f);
    }
    return samples;
}

Samples compose(const std::string& name)
{
    std::seed_seq seed(name.begin(), name.end());
    std::minstd_rand random(seed);
    const auto has = [&name](std::string_view word) { return name.find(word) != std::string::npos; };
    if (has("music"))
        return playMusic(random, has("battle") || has("war") ? 0.25f : 0.45f);
    for (const Tune& tune : kTunes)
        if (has(tune.word))
            return play(tune);
    std::string notes(3, '0');
    for (char& note : notes)
        note = static_cast<char>('0' + random() % 10);
    return play({ "", notes, 0.07f, 0.2f });
}

bool writeOgg(const fs::path& path, const Samples& samples)
{
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 1, kRate, 0.2f) != 0)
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
    flush();
    const int count = static_cast<int>(samples.size());
    std::copy(samples.begin(), samples.end(), vorbis_analysis_buffer(&encoder, count)[0]);
    vorbis_analysis_wrote(&encoder, count);
    vorbis_analysis_wrote(&encoder, 0);
    while (vorbis_analysis_blockout(&encoder, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet);)
            ogg_stream_packetin(&stream, &packet);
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
            const size_t start = line.find_last_of(",=/ ", ending) + 1;
            names.insert(line.substr(start, ending - start) + ".ogg");
        }
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 3) {
        std::fprintf(stderr, "usage: %s OUTPUT TABLE...\n", arguments[0]);
        return 2;
    }
    std::set<std::string> names;
    for (int i = 2; i < count; ++i)
        collectNames(arguments[i], names);
    const fs::path output = arguments[1];
    fs::create_directories(output);
    for (const std::string& name : names)
        if (!writeOgg(output / name, compose(name))) {
            std::fprintf(stderr, "cannot write %s\n", name.c_str());
            return 1;
        }
}
