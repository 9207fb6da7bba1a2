// Draws the sample game's pictures and sheets: whatever its layouts, tables and code name.

#include "Painter.h"
#include "Wanted.h"

#include <atomic>
#include <cstdio>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

namespace {

using Frames = std::map<std::string, Picture>;

constexpr int kSheetWidth = 2048;
constexpr int kHighestSheet = 4096; // every phone takes a texture of this size
constexpr int kGap = 2; // between frames, so that none shows its neighbour's edge

// One picture or one sheet to draw. A picture has a single frame under its own name; drawFile
// relies on that.
struct Job {
    std::string path; // below the output folder
    Frames frames;
    bool isSheet;
    std::string state; // a sum of all that it is drawn from
    bool isDrawn = false;
};

void writeFile(const fs::path& path, const void* data, size_t size)
{
    fs::create_directories(path.parent_path());
    std::ofstream stream(path, std::ios::binary);
    if (!stream.write(static_cast<const char*>(data), static_cast<std::streamsize>(size)).flush())
        throw std::runtime_error("cannot write " + path.string());
}

/// An error says which line of a list asked for the picture.
Canvas draw(const std::string& name, const Picture& picture)
try {
    return paint(name, picture);
} catch (const std::exception& error) {
    throw std::runtime_error((picture.line.empty() ? name : picture.line) + ": " + error.what());
}

/// Rows of frames, the highest first.
void drawSheet(const fs::path& output, const Job& job)
{
    struct Placed {
        std::string name;
        Canvas canvas;
        int x, y;
    };
    // A frame close in mail.plist is painted as mail/close, but its key in the list stays close.
    const std::string folder = fs::path(job.path).stem().string() + "/"; // of frames without one
    std::vector<Placed> all;
    for (const auto& [name, picture] : job.frames)
        all.push_back({ name, draw(name.find('/') == name.npos ? folder + name : name, picture), 0, 0 });
    // Pointers are taken only once all is full, since growing would move its elements. Sorting
    // them leaves all in the order of names for the list, and the stable sort keeps equal heights
    // in that order too, so the same frames get the same places.
    std::vector<Placed*> order;
    for (Placed& placed : all)
        order.push_back(&placed);
    std::stable_sort(order.begin(), order.end(),
        [](const Placed* a, const Placed* b) { return a->canvas.height > b->canvas.height; });
    int x = 0, y = 0, rowHeight = 0, width = 1;
    for (Placed* placed : order) {
        // After a frame 1500 wide, x is 1502, and one of 600 would end at 2102, so it opens a new
        // row. The test of x keeps a frame wider than the sheet from leaving an empty row; the
        // check below refuses it.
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
    if (y + rowHeight > kHighestSheet || width > kSheetWidth)
        throw std::runtime_error(job.path + ": " + std::to_string(width) + " x " + std::to_string(y + rowHeight)
            + " is above " + std::to_string(kSheetWidth) + " x " + std::to_string(kHighestSheet)
            + ": give its large pictures a folder of their own");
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
}

void drawFile(const fs::path& output, const Job& job)
{
    const auto& [name, picture] = *job.frames.begin();
    const std::vector<uint8_t> png = draw(name, picture).toPng();
    writeFile(output / job.path, png.data(), png.size());
}

void drawAll(const fs::path& output, std::vector<Job>& jobs)
{
    const unsigned threads = std::max(std::thread::hardware_concurrency() / 2, 1u); // the compiler runs beside them
    std::atomic<size_t> next = 0;
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < threads; ++i)
        workers.emplace_back([&] {
            // Each index is handed out once, so a job belongs to one worker and needs no lock. The
            // list must not grow meanwhile, and paint has to bear calls from several threads.
            for (size_t index; (index = next++) < jobs.size();)
                if (Job& job = jobs[index]; !job.isDrawn)
                    try {
                        job.isSheet ? drawSheet(output, job) : drawFile(output, job);
                        job.isDrawn = true;
                    } catch (const std::exception& error) {
                        // An exception that left the thread would end the program. Caught here, it
                        // costs one job, which stays undrawn and makes main return 1.
                        std::fprintf(stderr, "%s\n", error.what());
                    }
        });
    for (std::thread& worker : workers)
        worker.join();
}

// --- What is drawn already

std::string sumOf(const std::string& text) { return std::to_string(std::hash<std::string>()(text)); }

/// This very program, which is linked more often than changed, and the fonts.
std::string stateOfTools(const fs::path& program, std::initializer_list<fs::path> fonts)
{
    // The program counts by its bytes and a font by its time of change. The sum enters the state
    // of every job, so a change in either redraws everything.
    std::ifstream stream(program, std::ios::binary);
    std::ostringstream text;
    text << stream.rdbuf();
    for (const fs::path& font : fonts)
        text << fs::last_write_time(font).time_since_epoch().count();
    return sumOf(text.str());
}

std::string stateOf(const Job& job, const std::string& tools)
{
    std::ostringstream text;
    text << tools << job.path;
    // The line of the list is left out: moving an entry does not change its picture.
    for (const auto& [name, picture] : job.frames)
        text << '|' << name << ' ' << picture.width << ' ' << picture.height << picture.shows << '"' << picture.text;
    return sumOf(text.str());
}

std::map<std::string, std::string> readStates(const fs::path& memory)
{
    std::map<std::string, std::string> states; // by their paths
    std::ifstream stream(memory);
    // The state ends at the first space and the path takes the rest of the line, spaces included.
    // Without the file the map stays empty and everything is drawn.
    for (std::string state, path; stream >> state && std::getline(stream >> std::ws, path);)
        states[path] = state;
    return states;
}

void writeStates(const fs::path& memory, const std::vector<Job>& jobs)
{
    std::string list;
    // A sum is made of digits, so a dash matches none and the job is drawn next time; its path is
    // kept so that the file can still be removed once unwanted.
    for (const Job& job : jobs)
        list += (job.isDrawn ? job.state : "-") + " " + job.path + "\n";
    writeFile(memory, list.data(), list.size());
}

} // namespace

int main(int count, char** arguments)
try {
    if (count != 5) {
        std::fprintf(stderr, "usage: %s SOURCE-ROOT FONT PICTOGRAM-FONT OUTPUT\n", arguments[0]);
        return 2;
    }
    const fs::path output = arguments[4], memory = output.string() + ".drawn";
    setFontFiles(arguments[2], arguments[3]);

    std::vector<Job> jobs;
    Wanted wanted = findWanted(arguments[1]);
    for (auto& [path, frames] : wanted.sheets)
        jobs.push_back({ path, std::move(frames), true });
    // A sheet brings its own texture: with ui/mail.plist wanted, ui/mail.png is no job, or two
    // workers could write the same file. The loop above moved the frames but not the keys, which
    // are looked up here.
    for (const auto& [name, picture] : wanted.files)
        if (!wanted.sheets.contains(fs::path(name).replace_extension(".plist").generic_string()))
            jobs.push_back({ name, { { name, picture } }, false });

    const std::string tools = stateOfTools(arguments[0], { arguments[2], arguments[3] });
    std::map<std::string, std::string> before = readStates(memory);
    for (Job& job : jobs) {
        job.state = stateOf(job, tools);
        // An unknown path gets an empty entry here, which equals no sum. With each job's path
        // erased, before is left with what is no longer wanted.
        job.isDrawn = before[job.path] == job.state && fs::exists(output / job.path);
        before.erase(job.path);
    }
    const auto changed = std::ranges::count(jobs, false, &Job::isDrawn);
    if (changed == 0 && before.empty())
        return 0;

    // This goes before the drawing: where a single mail.png follows a sheet mail.plist, the old
    // texture has the path of the new picture.
    for (const auto& [path, state] : before) { // no longer wanted
        fs::remove(output / path);
        fs::remove((output / path).replace_extension(".png")); // of a sheet
    }
    // Outdated jobs go down as a dash before their files are overwritten; with the old sums left
    // in place, a half written picture could count as drawn later.
    writeStates(memory, jobs); // a build may be cut off
    drawAll(output, jobs);
    writeStates(memory, jobs);
    if (!std::ranges::all_of(jobs, &Job::isDrawn))
        return 1;
    std::printf("drew %td of %zu pictures and sheets\n", changed, jobs.size());
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
