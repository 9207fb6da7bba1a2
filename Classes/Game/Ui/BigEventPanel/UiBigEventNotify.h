#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/NoticeRecords.h"

class RichTextEx;

/// The colours of a card.
enum notify_type { kNotifyAdmin = 0, kNotifyBattle = 1, kNotifyNews = 2, kNotifySeason = 3 };

/// A card that comes in from the side, stays for some seconds and leaves. It removes the node that holds it.
class BigEventCard : public UiComponent {
public:
    enum State { kGone = 0, kEntering = 1, kShown = 2, kLeaving = 3 };

    State getState() const { return state; }
    void playEnterAnimation();
    virtual void playExitAnimation();

protected:
    /// Enters, and leaves by itself.
    void stay(int timerTag);
    /// Plays once, and calls back at the end.
    void playOnce(const std::string& animation, std::function<void()> whenDone);

private:
    State state = kGone;
};

/// A notice.
class UiBigEventNotify : public BigEventCard {
public:
    static UiBigEventNotify* create() { return make<UiBigEventNotify>("ui/common/bigEventNotify.csb"); }

    void onInit() override;
    void loadData(const S2CNoticePublish& notice);
    void setNotifyType(notify_type type);
    void playExitAnimation() override;

private:
    RichTextEx* txtTitle = nullptr;
    RichTextEx* txtEvent = nullptr;
    engine::ImageView* imgEventBg = nullptr;
    engine::ImageView* imgEffectBg = nullptr;
    engine::ImageView* imgEffectFront = nullptr;
};

/// A notice that asks the player to act.
class UiBigEventConfirmNotify : public BigEventCard {
public:
    static UiBigEventConfirmNotify* create()
    {
        return make<UiBigEventConfirmNotify>("ui/common/bigEventNotifyConfirm.csb");
    }

    void onInit() override;
    void loadData(const ConfirmNoticeEvent* notice);
    void setNotifyType(int) { }
    const ConfirmNoticeEvent& getNotice() const { return event; }

private:
    std::string getText() const;
    void onConfirm();

    RichTextEx* txtEvent = nullptr;
    ConfirmNoticeEvent event {};
};
