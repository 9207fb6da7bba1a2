#include "Game/Data/TaskTables.h"
#include "Game/Protocol/TaskRecords.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// Target tasks, the income and the boxes of the daily tasks.
struct Tasks : Feature {
    explicit Tasks(Player& owner);
    void enter() override
    {
        player.sendList(257, receivedTasks);
        player.sendList(334, boxes); // the main screen's guide asks whether any is left
    }

    void receiveTarget(const Request& request);
    void sendIncome(const Request&);
    void openBox(const Request& request);
    void openWeekBox(const Request& request);

    AwardTriple thingOf(int box, int slot) const;

    std::vector<int32_t> receivedTasks;
    std::vector<DailyAwardBox> boxes;
};

static constexpr Answer<Tasks> kAnswers[] = {
    { 319, &Tasks::receiveTarget },
    { 320, &Tasks::sendIncome },
    { 321, &Tasks::openBox },
    { 322, &Tasks::openWeekBox },
};
static const RegisterFeature<Tasks> kRegistration(kAnswers);

Tasks::Tasks(Player& owner)
    : Feature(owner)
{
    for (const DailyTaskAwardConfig& row : readTable<DailyTaskAwardConfig>()) {
        DailyAwardBox box {
            .boxId = row.id, .activity = row.point, .choiceCounter = row.counter1, .weekCounter = row.counter2
        };
        box.awards = slotsOf(awardsOf(row));
        if (boxes.size() < kMaxDailyBoxes)
            boxes.push_back(box);
    }
}

void Tasks::receiveTarget(const Request& request)
{
    const int task = request.word(1);
    if (std::ranges::count(receivedTasks, task) > 0 || receivedTasks.size() >= kMaxReceivedTasks)
        return refuseAward(request);
    receivedTasks.push_back(task);
    player.sendList(257, receivedTasks);
    player.reward(request.id(), task, { { 1, 2, 1500 }, { 1, 1, 5 } });
}

void Tasks::sendIncome(const Request&)
{
    player.sendListWith(std::array { 279, 40, 3, 2, 1, 0, 0 },
        std::vector<AwardTriple> { { 1, 2, 12'000 }, { 3, 201, 1 }, { 5, 105, 1 } });
    player.sendList(334, boxes);
}

AwardTriple Tasks::thingOf(int box, int slot) const
{
    if (box < 1 || box > static_cast<int>(boxes.size()) || slot < 0 || slot > 4)
        return {};
    const AwardSlots& awards = boxes[static_cast<size_t>(box - 1)].awards;
    return { awards.types[slot], awards.ids[slot], awards.counts[slot] };
}

void Tasks::openBox(const Request& request)
{
    const AwardTriple thing = thingOf(request.word(1), std::clamp(request.word(2), 1, 4) - 1);
    const int counter = thing.type > 0 ? boxes[static_cast<size_t>(request.word(1) - 1)].choiceCounter : -1;
    if (counter < 0 || player.counter(counter) > 0)
        return player.sendListWith(std::array { 19, request.id(), 1, 0, 0, 0 }, std::vector<AwardTriple> {});
    player.setCounter(counter, 1);
    player.give(thing);
    player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, std::vector { thing });
}

void Tasks::openWeekBox(const Request& request)
{
    const AwardTriple thing = thingOf(request.word(1), 4);
    const int counter = thing.type > 0 ? boxes[static_cast<size_t>(request.word(1) - 1)].weekCounter : -1;
    if (counter < 0 || player.counter(counter) > 0)
        return refuseAward(request);
    player.setCounter(counter, 1);
    player.reward(request.id(), request.word(1), { thing });
}

} // namespace sample
