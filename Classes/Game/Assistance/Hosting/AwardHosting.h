#pragma once

#include "Game/Assistance/Hosting/CommonHosting.h"

/// The tasks that collect an award in the home city: they go home, open a panel from the main screen, press its button,
/// tap the announcement away and close what they opened. One that finds a screen it doesn't expect gives up.
class AwardHosting : public CommonHosting {
protected:
    /// The steps after the way home.
    virtual bool collect() = 0;

    /// Not while it rests after refusals.
    bool beginIf(bool isReady);
    bool enterManorStage() { return enterStage(checkJumpToManorStage, 3); }
    bool openFromMainScreen(const char* button); // step 1
    bool openActivityPanel(); // step 1, on a bare screen
    bool switchActivityPage(int category); // step 2
    /// Waits for the panel; then step 4.
    bool receiveIn(int kind, const char* button);
    /// Goes to the next step also when there is no announcement.
    bool closeAwardAllPanel(int atStep, int nextStep);
    bool returnFrom(int kind); // step 3, back to 2
    bool leave(int kind, int atStep); // the last press

private:
    void takeStep(float) final;

    int refusals = 0; // presses in a row that no announcement followed
    int restEnd = 0; // server time
};

/// Helps the guild's works.
class AwardHelpHosting : public AwardHosting, public OneHosting<AwardHelpHosting> {
public:
    bool checkCanHelp();

private:
    bool collect() override { return clickHelpButton() || finish(0); }
    bool clickHelpButton();
};

/// Takes the award of a daily task. The manager never chooses it.
class AwardDailyHosting : public AwardHosting, public OneHosting<AwardDailyHosting> {
public:
    bool checkCanAwardDaily() { return beginIf(false); }

private:
    bool collect() override;
    bool recieveAwardDaily();
};

/// Admires the hall of fame.
class AwardCelebrityHosting : public AwardHosting, public OneHosting<AwardCelebrityHosting> {
public:
    bool checkCanAwardCelebrity();

private:
    bool collect() override;
    bool checkOpenCelebrityBuilding();
    bool recieveAwardCelebrity();
    bool closeFramePanel();
};

class AwardSignHosting : public AwardHosting, public OneHosting<AwardSignHosting> {
public:
    bool checkCanAwardSign();

private:
    bool collect() override;
    bool recieveAwardSign();
    bool closeActivityPanel();
};

/// Takes the wishes that are due today, and wishes anew in every free slot.
class AwardWishHosting : public AwardHosting, public OneHosting<AwardWishHosting> {
public:
    bool checkCanAwardWish();

private:
    enum Step { kAtTheSlots = 3, kChoosing = 4, kChosen = 5, kReceived = 6 };

    bool collect() override;
    bool switchWishPage();
    bool checkReceiveWishAward(int slot);
    bool checkBeginWishSelectOpen(int slot);
    bool checkBeginWishSelectSet(int slot);
    bool checkBeginWishSelectConfirm(int slot);
    bool closeActivityPanel();
};

/// Takes the awards for the time online, one after the other.
class AwardOnlineHosting : public AwardHosting, public OneHosting<AwardOnlineHosting> {
public:
    bool checkCanAwardOnline();

private:
    bool collect() override;
    bool switchOnlinePage();
    bool recieveAwardOnline();
    bool closeActivityPanel();
};

/// Takes the free gift of the player's VIP level.
class AwardShopHosting : public AwardHosting, public OneHosting<AwardShopHosting> {
public:
    bool checkCanAwardShop();

private:
    bool collect() override;
    bool openShopPanel() { return openFromMainScreen("btn_recharge"); }
    bool openVipPanel();
    bool recieveAwardVipfree();
    bool closeAwardVipPanel() { return closeAwardAllPanel(4, 3); }
    bool closeVipPanel();
    bool closeShopPanel();
};

/// Takes the day's gift of the discount shop.
class AwardDiscountHosting : public AwardHosting, public OneHosting<AwardDiscountHosting> {
public:
    bool checkCanAwardDiscount();

private:
    bool collect() override;
    bool openShopPanel() { return openFromMainScreen("btn_recharge"); }
    bool switchDiscountPage();
    bool recieveAwardDiscount();
    bool closeAwardDiscountPanel() { return closeAwardAllPanel(4, 2); }
    bool closeShopPanel();
};

/// The awards behind the nation's screen.
class NationAwardHosting : public AwardHosting {
protected:
    bool openNationPanel() { return openFromMainScreen("btn_country"); }
    bool openFromNationPanel(const char* button);
    bool closeNationPanel();
};

/// Takes the peerage's salary.
class AwardNationHosting : public NationAwardHosting, public OneHosting<AwardNationHosting> {
public:
    bool checkCanAwardNation();

private:
    bool collect() override;
    bool openPeereageSalaryPanel();
    bool recieveAwardSalary();
    bool closeSalaryPanel();
};

class AwardNationGiftHosting : public NationAwardHosting, public OneHosting<AwardNationGiftHosting> {
public:
    bool checkCanAwardNationGift();

private:
    bool collect() override;
    bool openGuildGiftPanel();
    bool recieveAwardGuildGift();
    bool closeGuildGiftPanel();
};
