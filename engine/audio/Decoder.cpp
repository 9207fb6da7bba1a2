#include "engine/audio/Decoder.h"

#include <SDL.h>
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
            const ov_callbacks memory { readBytes, seek, nullptr, tell };
            isOpen = ov_open_callbacks(this, &file, nullptr, 0, memory) == 0;
            const vorbis_info* info = isOpen ? ov_info(&file, -1) : nullptr;
            if (!info || info->rate <= 0 || info->rate > kMaxRate || info->channels < 1)
                return false;
            rate = int(info->rate);
            seconds = std::max(0.0, ov_time_total(&file, -1));
            return true;
        }

        size_t read(float* samples, size_t frames) override
        {
            float** channels = nullptr;
            long count = OV_HOLE;
            for (int attempts = 0; count == OV_HOLE && attempts < 100; ++attempts) // skips what is damaged
                count = ov_read_float(&file, &channels, int(frames), nullptr);
            if (count <= 0)
                return 0;
            const vorbis_info* info = ov_info(&file, -1);
            const float* left = channels[0];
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

    /// Effects are short: decoded at once.
    class WavDecoder : public Decoder {
    public:
        bool open(const std::string& content)
        {
            SDL_AudioSpec spec {};
            Uint8* bytes = nullptr;
            Uint32 length = 0;
            if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(content.data(), int(content.size())), 1, &spec, &bytes, &length))
                return false;
            SDL_AudioCVT conversion {};
            const bool known = spec.freq > 0 && spec.freq <= kMaxRate
                && SDL_BuildAudioCVT(&conversion, spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, spec.freq)
                    >= 0;
            if (known) {
                std::vector<Uint8> buffer(size_t(length) * size_t(std::max(1, conversion.len_mult)));
                std::copy_n(bytes, length, buffer.data());
                conversion.buf = buffer.data();
                conversion.len = int(length);
                conversion.len_cvt = int(length);
                if (conversion.needed)
                    SDL_ConvertAudio(&conversion);
                samples.resize(size_t(conversion.len_cvt) / sizeof(float) / 2 * 2);
                std::memcpy(samples.data(), buffer.data(), samples.size() * sizeof(float));
                rate = spec.freq;
                seconds = double(samples.size() / 2) / rate;
            }
            SDL_FreeWAV(bytes);
            return !samples.empty();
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
        std::vector<float> samples;
        size_t position = 0;
    };

} // namespace

std::unique_ptr<Decoder> Decoder::open(std::shared_ptr<const std::string> content)
{
    if (content->starts_with("OggS")) {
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
