#include "host/Films.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <cmath>
#include <cstdio>
#include <sys/mman.h>

namespace {

using File = std::unique_ptr<FILE, int (*)(FILE*)>;

class FilmSound : public engine::audio::Decoder {
public:
    explicit FilmSound(File pipe)
        : samples(std::move(pipe))
    {
        rate = 44100;
        seconds = HUGE_VAL; // its film ends it
    }
    size_t read(float* out, size_t frames) override
    {
        return std::fread(out, 2 * sizeof(float), frames, samples.get());
    }
    void rewind() override { }

private:
    File samples;
};

class PipedFilm : public engine::Film {
public:
    PipedFilm(std::string file, File pictures, File samples, File complaints)
        : name(std::move(file))
        , frames(std::move(pictures))
        , errors(std::move(complaints))
    {
        sound = std::make_unique<FilmSound>(std::move(samples));
    }

    float read(engine::Image& frame) override
    {
        static constexpr const char* kHeader = "P7 WIDTH %d HEIGHT %d DEPTH 4 MAXVAL 255 TUPLTYPE RGB_ALPHA ENDHDR";
        if (std::fscanf(frames.get(), kHeader, &frame.width, &frame.height) == 2 && std::fgetc(frames.get()) == '\n') {
            frame.pixels.resize(size_t(frame.width) * frame.height * 4);
            if (std::fread(frame.pixels.data(), frame.pixels.size(), 1, frames.get()) == 1)
                return 1.f / 30;
        }
        frames = nullptr; // waits until all is told
        if (std::fgetc(errors.get()) != EOF)
            engine::log("Film: %s is damaged", name.c_str());
        return 0;
    }

private:
    std::string name;
    File frames;
    File errors;
};

/// A file without a path of its own, as the programs that we start find it.
std::string pathOf(const File& file) { return "/proc/self/fd/" + std::to_string(fileno(file.get())); }

/// What ffmpeg makes of a film, at the pace at which it is read. With more threads the first frame would come later.
File convert(const File& film, const std::string& wanted)
{
    const std::string command = "exec ffmpeg -nostdin -threads 1 -i " + pathOf(film) + " " + wanted;
    return { popen((command + " -threads 1 -").c_str(), "re"), pclose };
}

} // namespace

std::unique_ptr<engine::Film> openFilm(const std::string& name)
{
    const std::string content = engine::files::read(name);
    const File film(fdopen(memfd_create("film", 0), "w"), std::fclose); // what lies in a package has no path
    File errors(fdopen(memfd_create("errors", 0), "r"), std::fclose); // the exit code may not tell of damage
    if (!film || !errors || std::fwrite(content.data(), content.size(), 1, film.get()) != 1
        || std::fflush(film.get()) != 0)
        return nullptr;
    const std::string pictures = " -vf \"fps=30,scale='min(1280,iw)':-2\" -f image2pipe -c:v pam -pix_fmt rgba";
    File frames = convert(film, "-v error 2>" + pathOf(errors) + pictures);
    // With silence where it has no sound yet: the samples carry no times.
    File samples = convert(film, "2>/dev/null -af aresample=44100:async=1:first_pts=0 -f f32le -ac 2");
    if (!frames || !samples)
        return nullptr;
    return std::make_unique<PipedFilm>(name, std::move(frames), std::move(samples), std::move(errors));
}
