#pragma once

#include "Game/Battle/EntityNode.h"
#include "Game/Framework/UiBinding.h"

#include <array>

struct HeroConfig;

/// A troop's banner: its hero's face, its life, its buffs and the lives that it has left.
class Flag : public EntityNode, private UiBinding {
public:
    static constexpr int kAnimation = 1;
    static constexpr int kMaxCells = 18;

    static Flag* create() { return engine::make<Flag>(); }
    Flag();
    ~Flag() override;
    bool init() override;
    void reset(); // no buff, no revive mark
    using EntityNode::setPosition;
    void setPosition(engine::Vec2 point) override;

    void updateFlagInfo(int side, const HeroConfig* hero, int maskId, const char* playerName);
    void initBlood(int fullLife, int cells);
    void setBlood(int life, bool animate);
    void setReviveInfo(int count, int used);

    void showBuffPoint(int buffId);
    void hideBuffPoint(int buffId);
    void updateBuffPoint();

    /// A tip with a number, and from a streak of two on with its badge.
    void addScore(int score, int streak, int shownNumber, float delay);
    void removeScore();

    int cellCount = 0;
    int lifePerCell = 0;

private:
    template <size_t N> using Images = std::array<engine::ImageView*, N>;

    engine::Node* getBindingRoot() const override { return animation; }
    const std::string& getBindingFile() const override;
    engine::Ref* getBindingOwner() override { return this; }
    void showScore(int score, int streak, int shownNumber);

    engine::ImageView* body = nullptr;
    engine::ImageView* bloodBar = nullptr;
    Images<kMaxCells> bloodCells {};
    engine::ImageView* troopKindIcon = nullptr;
    engine::ImageView* heroIcon = nullptr;
    engine::ImageView* starFrame = nullptr;
    Images<5> buffPoints {};
    engine::ImageView* reviveBackground = nullptr;
    Images<5> reviveSlots {};
    Images<5> reviveLives {};
    engine::Text* heroName = nullptr;
    engine::Text* roleName = nullptr;
    engine::Node* bloodContent = nullptr;
    std::vector<int> buffIds; // in the order of their arrival
    int maxLife = 0;

    engine::Node* scoreTip = nullptr;
    engine::BitmapText* scoreNumber = nullptr;
    engine::ImageView* scoreBadge = nullptr;
    engine::RefPtr<engine::Timeline> scoreTimeline; // from the first score on
};
