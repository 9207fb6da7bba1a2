#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/NoticeRecords.h"

class RichTextEx;
class UiBigEventConfirmNotify;

/// What happens in the world, over the city, the map and the battle: cards for notices, banners for great events, and
/// cards that ask the player to act.
class UiBigEventPanel : public UiTemplate {
public:
    void refreshTimerBigEvent(); // once a second
    void sendCommonNotify(int slot, const S2CNoticePublish& notice);
    void dismisssEvent();
    void adaptExtUiForIPhoneX() override;

    // The present card that asks; the assistant taps its button.
    engine::Node* getConfirmNotifyNode() const { return nodeConfirm; }
    int getConfirmNotifyStatus() const;
    int getConfirmNotifyType() const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    struct Banner : UiBindComponent {
        void onInit() override;
        RichTextEx* txtTitle = nullptr;
        RichTextEx* txtPlayer = nullptr;
    };
    void onRecvConfirmNotify(const ConfirmNoticeEvent* notice);
    void onRefreshTimer() { refreshTimerBigEvent(); }
    void showBanner(int banner, int sound, const S2CNoticePublish& notice);
    void dimOlderCards();

    engine::Node* nodeCards = nullptr;
    engine::Node* nodeConfirm = nullptr;
    engine::Widget* layoutTouch = nullptr;
    std::array<Banner*, 3> banners {};
    engine::WeakPtr<UiBigEventConfirmNotify> confirmCard;
    int ticksToWait = 0;
};
