#include "Game/Data/CollegeTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "sample/server/Player.h"
#include "sample/server/Props.h"
#include "sample/server/Tables.h"

namespace sample {

/// What the college researches.
struct College : Feature {
    explicit College(Player& owner);
    void enter() override { player.sendList(208, subjects); }

    void research(const Request& request);
    void speedUp(const Request& request);
    void cancel(const Request& request);

    CollegeSubject* find(int subjectId);
    void finish(int subjectId);

    std::vector<CollegeSubject> subjects;
};

static constexpr int kResearch = 1; // the kind of work

static constexpr Answer<College> kAnswers[] = {
    { 242, &College::research },
    { 243, &College::speedUp },
    { 244, &College::speedUp },
    { 245, &College::cancel },
};
static const RegisterFeature<College> kRegistration(kAnswers);

College::College(Player& owner)
    : Feature(owner)
{
    for (const CollegeTreeConfig& subject : readTable<CollegeTreeConfig>())
        subjects.push_back({ subject.id, subject.posRow == 1 ? 2 : 0 });
}

CollegeSubject* College::find(int subjectId)
{
    for (CollegeSubject& subject : subjects)
        if (subject.subjectId == subjectId)
            return &subject;
    return nullptr;
}

void College::finish(int subjectId)
{
    CollegeSubject* subject = find(subjectId);
    ++subject->level;
    player.sendEntry(209, *subject);
}

void College::research(const Request& request)
{
    static constexpr int kForGold = 1;
    const CollegeSubject* subject = find(request.word(1));
    if (!subject || player.works.isRunning(kResearch, subject->subjectId))
        return refuse(request);
    player.works.start({ .kind = kResearch,
                           .subjectId = subject->subjectId,
                           .targetLevel = subject->level + 1,
                           .duration = 60 * (subject->level + 1) },
        [this, id = subject->subjectId] { finish(id); });
    succeed(request, subject->subjectId, request.word(2));
    if (request.word(2) == kForGold) {
        player.find<Props>()->speedUp(Props::kForGold, 0, 0);
        player.works.finishNow(kResearch, subject->subjectId);
    }
}

void College::speedUp(const Request& request)
{
    const auto mode = request.id() == 244 ? Props::kBought : static_cast<Props::SpeedUp>(request.word(2));
    const int subjectId = request.word(1), prop = request.word(3);
    const int seconds
        = player.works.isRunning(kResearch, subjectId) ? player.find<Props>()->speedUp(mode, prop, request.word(4)) : 0;
    if (seconds == 0)
        return refuse(request);
    succeed(request, std::max(prop, 0));
    player.works.shorten(kResearch, subjectId, seconds);
}

void College::cancel(const Request& request)
{
    if (player.works.cancel(kResearch, request.word(1)))
        accept(request);
    else
        refuse(request);
}

} // namespace sample
