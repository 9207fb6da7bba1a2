/*
 * Turns the bytes of an Ogg Vorbis or WAV file, held in memory, into left and right floats in
 * turn. The first four bytes choose the decoder, and its own open() must succeed before anything
 * is read. Ogg is decoded piece by piece: vorbisfile pulls bytes through callbacks that move a
 * position in the shared content. WAV is converted whole while opening, after which reading only
 * copies. Both keep their place between reads until rewind() sets it back to the start.
 */
#include "engine/audio/Decoder.h"

#include <algorithm>
#include <cstring>
#include <vector>
#include <vorbis/vorbisfile.h>

namespace engine::audio {

namespace {

    constexpr int kMaxRate = 192000;

    class OggDecoder : public Decoder {
    public:
        explicit OggDecoder(std::shared_ptr<const std::string> bytes)
            : content(std::move(bytes))
        {
        }
        ~OggDecoder() override
        {
            if (isOpen)
                ov_clear(&file);
        }

        bool open()
        {
            // The null entry is the close callback: the bytes belong to the shared string. The
            // callbacks get `this` as their source, so the object must stay at its address while
            // the file is open.
            const ov_callbacks memory { readBytes, seek, nullptr, tell };
            isOpen = ov_open_callbacks(this, &file, nullptr, 0, memory) == 0;
            const vorbis_info* info = isOpen ? ov_info(&file, -1) : nullptr;
            if (!info || info->rate <= 0 || info->rate > kMaxRate || info->channels < 1)
                return false;
            rate = int(info->rate);
            // An unknown length comes back as a negative error code and becomes 0.
            seconds = std::max(0.0, ov_time_total(&file, -1));
            return true;
        }

        size_t read(float* samples, size_t frames) override
        {
            float** channels = nullptr;
            // Starts as a hole so that the loop runs at least once. After 100 holes in a row the
            // count is still negative, which ends the sound like an error does.
            long count = OV_HOLE;
            for (int attempts = 0; count == OV_HOLE && attempts < 100; ++attempts) // skips what is damaged
                count = ov_read_float(&file, &channels, int(frames), nullptr);
            if (count <= 0)
                return 0;
            const vorbis_info* info = ov_info(&file, -1);
            const float* left = channels[0];
            // Mono has no second channel, so its only one goes to both sides.
            const float* right = channels[info && info->channels > 1 ? 1 : 0];
            for (long i = 0; i < count; ++i) {
                samples[2 * i] = left[i];
                samples[2 * i + 1] = right[i];
            }
            return size_t(count);
        }

        void rewind() override { ov_raw_seek(&file, 0); }

    private:
        static size_t readBytes(void* out, size_t size, size_t count, void* source)
        {
            auto* self = static_cast<OggDecoder*>(source);
            const size_t part = std::min(size * count, self->content->size() - self->position);
            std::memcpy(out, self->content->data() + self->position, part);
            self->position += part;
            return size ? part / size : 0;
        }
        static int seek(void* source, ogg_int64_t offset, int origin)
        {
            auto* self = static_cast<OggDecoder*>(source);
            const auto size = ogg_int64_t(self->content->size());
            const ogg_int64_t base = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? ogg_int64_t(self->position) : size;
            // Keeps the position within 0 to size, so that the subtraction in readBytes() cannot
            // wrap. With 100 bytes and position 40, SEEK_CUR takes offsets from -40 to 60.
            if (offset < -base || offset > size - base)
                return -1;
            self->position = size_t(base + offset);
            return 0;
        }
        static long tell(void* source) { return long(static_cast<OggDecoder*>(source)->position); }

        std::shared_ptr<const std::string> content;
        size_t position = 0;
        OggVorbis_File file {};
        bool isOpen = false;
    };

    /// Effects are short: decoded at once. Plain samples of 8 to 32 bits; of many channels the first two.
    class WavDecoder : public Decoder {
    public:
        bool open(std::string_view content)
        {
            size_t channels = 0;
            size_t width = 0; // bytes of a sample
            uint64_t length = 0;
            // The chunks begin after the 12 bytes of the RIFF header. Each has 8 bytes of name and
            // length, and an odd length is padded: 5 bytes of content move on by 14. The sum is in
            // 64 bits, so a huge length ends the loop instead of wrapping.
            for (uint64_t place = 12; place + 8 <= content.size(); place += 8 + length + length % 2) {
                const std::string_view part = content.substr(place + 8);
                length = numberAt<uint32_t>(content, place + 4);
                if (content.substr(place, 4) == "fmt " && part.size() >= 16) {
                    // The extended format keeps the real format number further back, at byte 24,
                    // hence the 26 bytes needed.
                    const bool isExtended = numberAt<uint16_t>(part, 0) == 0xfffe && part.size() >= 26;
                    const bool isPlain = numberAt<uint16_t>(part, isExtended ? 24 : 0) == 1;
                    channels = isPlain ? numberAt<uint16_t>(part, 2) : 0;
                    // Rounds up to whole bytes: 12 bits take 2.
                    width = (numberAt<uint16_t>(part, 14) + 7) / 8;
                    // Capped just above the limit: a huge rate would turn negative as an int,
                    // while this one is still refused by fill().
                    rate = int(std::min<uint32_t>(numberAt<uint32_t>(part, 4), kMaxRate + 1));
                } else if (content.substr(place, 4) == "data") {
                    // A length beyond the end of the file is cut to what is there. Without a plain
                    // "fmt " chunk before this one, channels is 0 and fill() refuses.
                    return fill(part.substr(0, length), channels, width);
                }
            }
            return false;
        }

        size_t read(float* out, size_t frames) override
        {
            const size_t count = std::min(frames, samples.size() / 2 - position);
            std::copy_n(samples.data() + 2 * position, 2 * count, out);
            position += count;
            return count;
        }
        void rewind() override { position = 0; }

    private:
        template <class Number> static Number numberAt(std::string_view bytes, size_t place)
        {
            Number number = 0;
            std::memcpy(&number, bytes.data() + place, sizeof(number));
            return number;
        }
        /// -1 to 1. Only a sample of 8 bits has no sign.
        static float levelOf(std::string_view sample)
        {
            uint32_t bits = 0; // the sample's are the upper ones
            // On a little-endian machine this puts the sample's top byte, with its sign, at the
            // top of the 32 bits, so one division serves all widths: 16 bits of 0x4000 become
            // 0x40000000, which is 0.5. Flipping the top bit moves the 8-bit middle, 0x80, to 0.
            std::memcpy(reinterpret_cast<char*>(&bits) + sizeof(bits) - sample.size(), sample.data(), sample.size());
            return float(int32_t(sample.size() == 1 ? bits ^ 0x80000000 : bits)) / 0x80000000;
        }
        bool fill(std::string_view bytes, size_t channels, size_t width)
        {
            if (channels < 1 || width < 1 || width > 4 || rate < 1 || rate > kMaxRate)
                return false;
            // Mono gives the sides 0 and 0, six channels 0 and 1. An incomplete last frame is
            // dropped.
            for (; bytes.size() >= channels * width; bytes.remove_prefix(channels * width))
                for (const size_t side : { size_t(0), std::min<size_t>(channels, 2) - 1 })
                    samples.push_back(levelOf(bytes.substr(side * width, width)));
            seconds = double(samples.size() / 2) / rate;
            return !samples.empty();
        }

        std::vector<float> samples;
        size_t position = 0;
    };

} // namespace

std::unique_ptr<Decoder> Decoder::open(std::shared_ptr<const std::string> content)
{
    if (content->starts_with("OggS")) {
        // Takes a share of the content, because it reads from it as long as it plays; the WAV
        // decoder below keeps only its floats.
        auto decoder = std::make_unique<OggDecoder>(std::move(content));
        return decoder->open() ? std::move(decoder) : nullptr;
    }
    if (content->starts_with("RIFF")) {
        auto decoder = std::make_unique<WavDecoder>();
        return decoder->open(*content) ? std::move(decoder) : nullptr;
    }
    return nullptr;
}

} // namespace engine::audio
