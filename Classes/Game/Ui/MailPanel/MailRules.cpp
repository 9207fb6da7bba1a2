/*
 * Works out what a mail's record means for display: the days it has left, its attachments and the
 * parts of a battle title. The functions keep no state.
 */
#include "Game/Ui/MailPanel/MailRules.h"

#include "Game/Framework/UiWidgets.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/MailRecords.h"
#include "Game/Runtime/GameText.h"
#include "engine/base/Utf8.h"

#include <algorithm>

static constexpr int kDaysLeftFormat = 108;
static constexpr int64_t kDaysKept = 7;
static constexpr int64_t kDaySeconds = 86'400;

int daysLeft(const MailItem& mail, int now)
{
    if (mail.mailState == kMailHandled)
        return 1;
    // Widened before subtracting, so distant times can't overflow an int. Sent 200,000 seconds ago
    // gives an age of 2 and so 5 days left; a send time in the future is held at 7.
    const int64_t age = (int64_t { now } - mail.sendTime) / kDaySeconds;
    return static_cast<int>(std::clamp<int64_t>(kDaysKept - age, 1, kDaysKept));
}

std::string expiryText(const MailItem& mail) { return formatText(kDaysLeftFormat, daysLeft(mail, serverNow())); }

std::vector<AwardExtEntry> attachmentsOf(const MailItem& mail)
{
    std::vector<AwardExtEntry> attachments;
    for (size_t slot = 0; slot < std::size(mail.attachType); ++slot) {
        // Empty slots are skipped, so an entry's position may differ from its slot.
        if (mail.attachType[slot] > 0 || mail.attachId[slot] > 0)
            attachments.push_back({ mail.attachType[slot], mail.attachId[slot], mail.attachCount[slot], 0 });
    }
    return attachments;
}

BattleTitle splitBattleTitle(std::string_view title)
{
    static constexpr struct {
        int text;
        engine::Color color;
    } kResults[] = { { 998, kSoftGold }, { 999, kSoftRed } }; // won, lost
    for (const auto& [text, color] : kResults) {
        const std::string word = gameText(text);
        // If the word is longer than the title, the subtraction wraps, but ends_with is then false
        // and the position goes unused.
        if (const size_t at = title.size() - word.size(); !word.empty() && title.ends_with(word))
            return { title.substr(0, at), title.substr(at), color };
    }
    if (engine::countCharacters(title) < 2)
        return { title };
    std::string_view head = title; // any other word has two characters
    // A limit one byte short makes cutText drop the whole last character: 18 bytes of three-byte
    // characters become 15, then 12.
    for (int cut = 0; cut < 2; ++cut)
        head = engine::cutText(head, head.size() - 1);
    return { head, title.substr(head.size()) };
}
