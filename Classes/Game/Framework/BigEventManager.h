#pragma once

#include "Game/Protocol/NoticeRecords.h"
#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <deque>

/// Notices of the server that wait for their turn on the screen, in their order.
template <class Notice> class BigEventQueue : public engine::Ref {
public:
    void pushNotice(const Notice& notice) { notices.push_back(notice); }
    bool isEventEmpty() const { return notices.empty(); }
    /// The oldest. There has to be one.
    Notice popNotice()
    {
        const Notice notice = notices.front();
        notices.pop_front();
        return notice;
    }

private:
    std::deque<Notice> notices;
};

class BigEventManager : public BigEventQueue<S2CNoticePublish>, public Singleton<BigEventManager> { };

/// For notices that ask for an answer. They come over the bus so far.
class BigEventConfirmManager : public BigEventQueue<ConfirmNoticeEvent>, public Singleton<BigEventConfirmManager> { };
