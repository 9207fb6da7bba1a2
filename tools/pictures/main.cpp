// Draws the sample game's pictures and sheets: whatever its layouts, tables and code name.

#include "Painter.h"
#include "Wanted.h"

#include <atomic>
#include <cstdio>
#include <fstream>
#include <functional>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace {

using Frames = std::map<std::string, Picture>;

constexpr int kSheetWidth = 2048;
constexpr int kHighestSheet = 4096; // every phone takes a texture of this size
constexpr int kGap = 2; // between frames, so that none shows its neighbour's edge

struct Job {
    std::string path; // below the output folder
    Frames frames;
    bool isSheet;
};

void writeFile(const fs::path& path, const void* data, size_t size)
{
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary).write(static_cast<const char*>(data), static_cast<std::streamsize>(size));
}

/// Rows of frames, the highest first.
bool drawSheet(const fs::path& output, const Job& job)
{
    struct Placed {
        std::string name;
        Canvas canvas;
        int x, y;
    };
    const std::string folder = fs::path(job.path).stem().string() + "/"; // of frames without one
    std::vector<Placed> all;
    for (const auto& [name, picture] : job.frames)
        all.push_back({ name, paint(name.find('/') == name.npos ? folder + name : name, picture), 0, 0 });
    std::vector<Placed*> order;
    for (Placed& placed : all)
        order.push_back(&placed);
    std::stable_sort(order.begin(), order.end(),
        [](const Placed* a, const Placed* b) { return a->canvas.height > b->canvas.height; });
    int x = 0, y = 0, rowHeight = 0, width = 1;
    for (Placed* placed : order) {
        if (x > 0 && x + placed->canvas.width > kSheetWidth) {
            x = 0;
            y += rowHeight + kGap;
            rowHeight = 0;
        }
        placed->x = x;
        placed->y = y;
        x += placed->canvas.width + kGap;
        width = std::max(width, x - kGap);
        rowHeight = std::max(rowHeight, placed->canvas.height);
    }
    if (y + rowHeight > kHighestSheet || width > kSheetWidth) {
        std::fprintf(stderr, "%s: %d x %d is above %d x %d: give its large pictures a folder of their own\n",
            job.path.c_str(), width, y + rowHeight, kSheetWidth, kHighestSheet);
        return false;
    }
    Canvas sheet(width, std::max(y + rowHeight, 1));
    std::string list
        = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n<key>frames</key><dict>\n";
    for (const Placed& placed : all) {
        sheet.put(placed.canvas, placed.x, placed.y);
        list += "<key>" + placed.name + "</key><string>" + std::to_string(placed.x) + " " + std::to_string(placed.y)
            + " " + std::to_string(placed.canvas.width) + " " + std::to_string(placed.canvas.height) + "</string>\n";
    }
    const fs::path texture = fs::path(job.path).replace_extension(".png");
    list += "</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>" + texture.filename().string()
        + "</string></dict>\n</dict></plist>\n";
    const std::vector<uint8_t> png = sheet.toPng();
    writeFile(output / texture, png.data(), png.size());
    writeFile(output / job.path, list.data(), list.size());
    return true;
}

void drawFile(const fs::path& output, const Job& job)
{
    const auto& [name, picture] = *job.frames.begin();
    const std::vector<uint8_t> png = paint(name, picture).toPng();
    writeFile(output / job.path, png.data(), png.size());
}

std::string describe(const Job& job)
{
    std::ostringstream text;
    text << job.path;
    for (const auto& [name, picture] : job.frames)
        text << '|' << name << ' ' << picture.width << ' ' << picture.height << picture.shows << '"' << picture.text;
    return std::to_string(std::hash<std::string>()(text.str()));
}

std::string hashOfFile(const fs::path& path)
{
    std::ifstream stream(path, std::ios::binary);
    std::ostringstream text;
    text << stream.rdbuf();
    return std::to_string(std::hash<std::string>()(text.str()));
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 5) {
        std::fprintf(stderr, "usage: %s SOURCE-ROOT FONT PICTOGRAM-FONT OUTPUT\n", arguments[0]);
        return 2;
    }
    const fs::path output = arguments[4];
    setFontFiles(arguments[2], arguments[3]);

    std::vector<Job> jobs;
    Wanted wanted = findWanted(arguments[1]);
    for (auto& [path, frames] : wanted.sheets)
        jobs.push_back({ path, std::move(frames), true });
    for (const auto& [name, picture] : wanted.files)
        if (!wanted.sheets.contains(fs::path(name).replace_extension(".plist").generic_string()))
            jobs.push_back({ name, { { name, picture } }, false });

    // What was drawn before, by this very program, stays.
    const fs::path memory = output.string() + ".drawn";
    const std::string self = hashOfFile(arguments[0]);
    std::map<std::string, std::string> before;
    std::ifstream stream(memory);
    std::string word;
    if (stream >> word && word == self)
        for (std::string path; stream >> word && std::getline(stream >> std::ws, path);)
            before[path] = word;
    stream.close();

    std::atomic<size_t> next = 0, drawn = 0;
    std::atomic<bool> failed = false;
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency() / 2, 1u); ++i)
        workers.emplace_back([&] {
            for (size_t index; (index = next++) < jobs.size();) {
                const Job& job = jobs[index];
                const auto known = before.find(job.path);
                if (known != before.end() && known->second == describe(job) && fs::exists(output / job.path))
                    continue;
                if (!job.isSheet)
                    drawFile(output, job);
                else if (!drawSheet(output, job))
                    failed = true;
                ++drawn;
            }
        });
    for (std::thread& worker : workers)
        worker.join();
    if (failed)
        return 1;

    std::string list = self + "\n";
    for (const Job& job : jobs) {
        list += describe(job) + " " + job.path + "\n";
        before.erase(job.path);
    }
    for (const auto& [path, hash] : before) { // no longer wanted
        fs::remove(output / path);
        if (!path.ends_with(".png"))
            fs::remove((output / path).replace_extension(".png"));
    }
    if (drawn > 0 || !before.empty())
        writeFile(memory, list.data(), list.size());
    if (drawn > 0)
        std::printf("drew %zu of %zu pictures and sheets\n", drawn.load(), jobs.size());
}
