/*
 * Keeps the list of running works and tells the client of every change to it. A work enters
 * through start, together with a function that tick calls when the time is up. Shortening moves
 * the end closer and may finish the work at once, while cancel drops it without calling that
 * function. Pointers from find lead into the list, so they hold only until a work is added or
 * removed.
 */
#include "sample/server/Works.h"

#include "sample/server/Buildings.h"
#include "sample/server/Player.h"

namespace sample {

static int targetOf(const GuildWorkEntry& work) { return work.kind == 0 ? work.buildingId : work.subjectId; }

void Works::enter() const
{
    std::vector<GuildWorkEntry> list;
    for (const Running& work : running)
        list.push_back(work.entry);
    player.sendList(242, list);
}

void Works::tick()
{
    // The index moves on only past a work that continues, since erasing brings the next one to the
    // same place.
    for (size_t i = 0; i < running.size();) {
        const GuildWorkEntry work = running[i].entry;
        if (work.start + work.duration > player.now()) {
            ++i;
            continue;
        }
        // Taken out of the list before it is called, so the function may itself start a work
        // without upsetting this loop.
        const std::function<void()> finish = std::move(running[i].finish);
        running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
        finish(); // first: the screens draw the new level when they hear that the work has ended
        player.sendWords(246, work.workId);
    }
}

void Works::start(GuildWorkEntry work, std::function<void()> finish)
{
    work.workId = ++lastId;
    work.start = player.now();
    player.sign(work);
    work.helpsAllowed = player.find<Buildings>()->sumOf(kGuildHelps);
    running.push_back({ work, std::move(finish) });
    player.sendEntry(243, work);
}

GuildWorkEntry* Works::find(int kind, int targetId)
{
    for (Running& work : running)
        if (work.entry.kind == kind && targetOf(work.entry) == targetId)
            return &work.entry;
    return nullptr;
}

bool Works::isBusy(int kind) const
{
    return std::ranges::any_of(running, [kind](const Running& work) { return work.entry.kind == kind; });
}

int Works::secondsLeft(int kind, int targetId)
{
    const GuildWorkEntry* work = find(kind, targetId);
    return work ? work->start + work->duration - player.now() : 0;
}

void Works::shorten(int kind, int targetId, int seconds)
{
    if (GuildWorkEntry* work = find(kind, targetId)) {
        // Started at 100 for 600 seconds and cut by 300 at 400, a work is due at 400, and the tick
        // below ends it within this call.
        work->duration = std::max(0, work->duration - seconds);
        player.sendEntry(244, *work);
        tick();
    }
}

bool Works::cancel(int kind, int targetId)
{
    const GuildWorkEntry* work = find(kind, targetId);
    if (!work)
        return false;
    // Copied first, because the erasure makes the pointer invalid.
    const int id = work->workId;
    std::erase_if(running, [id](const Running& candidate) { return candidate.entry.workId == id; });
    player.sendWords(245, id);
    return true;
}

bool Works::askForHelp(int workId)
{
    for (Running& work : running)
        if (GuildWorkEntry& entry = work.entry; entry.workId == workId && !entry.isHelpAsked) {
            entry.isHelpAsked = 1;
            entry.helpsReceived = 1;
            entry.helpSeconds = 60;
            // The help is recorded before this, so that the entry goes out with it. The work may
            // end in this call and leave the list, so neither the entry nor the loop can be used
            // afterwards.
            shorten(entry.kind, targetOf(entry), entry.helpSeconds);
            return true;
        }
    return false;
}

void Works::renewOwner()
{
    for (Running& work : running) {
        // Signs the works again for the player as he is now; their times stay as they are.
        player.sign(work.entry);
        player.sendEntry(244, work.entry);
    }
}

} // namespace sample
