#pragma once

#include "Game/Framework/UiTemplate.h"

#include <array>

class UiTalkAnimation;

/// The map of the eight countries on which a player chooses his own, while their leaders speak for them. A camp counts
/// from 1.
class CampMapPanel : public UiTemplate {
public:
    static constexpr int kCamps = 8;
    static bool isCamp(int camp) { return camp >= 1 && camp <= kCamps; }
    static bool isCampOpen(int camp); // in this zone

    /// On both lines; an empty text changes none.
    void setIntroduceText(const std::string& text);

protected:
    void onLoadExternRes() override;
    void onUnLoadExternRes() override;

    void bindCampMap(const std::function<void(int camp)>& onTap);
    /// Marks its area, and shows its name, flag and introduction.
    void showCamp(int camp);
    void placeMarker(int camp);
    /// One of the camp's speeches, but not the last one again; `next` runs when its bubble has gone. Nothing happens
    /// where there is none.
    void letLeaderSpeak(int camp, const std::function<void()>& next);
    void stopTalk();
    engine::Node* findInArea(int camp, const char* child) const;

    engine::Widget* map = nullptr;
    std::array<engine::Button*, kCamps> areas {};
    std::array<engine::Widget*, kCamps> marks {};
    engine::Node* marker = nullptr; // points out one camp
    std::array<engine::Text*, 2> introduction {};

private:
    UiTalkAnimation* talk = nullptr;
    int lastTalk = -1;
};
