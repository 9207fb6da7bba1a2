#pragma once

#include "Game/Battle/EntityNode.h"
#include "Game/Framework/UiBinding.h"

#include <optional>

class Spline;

inline constexpr const char* kTroopFightLayout = "ui/convoy/convoyFight.csb";

/// Adds a layout that plays its "animation0" in a loop, unless the holder shows one already.
void showLoopingEffect(engine::Node* holder, const char* layout);
void showTroopFight(engine::Node* holder, bool on);
/// Whether it is the player's camp on the map that he looks at.
bool isOwnStageCamp(int camp);
/// The round head of a troop's leader; none for an unknown hero.
void showHeroHead(engine::ImageView* image, int heroType);

/// A label that is written only when its seconds change.
struct TroopCountdown {
    void show(int seconds); // not below 0
    void reset();

    engine::Text* label = nullptr;
    int shownSeconds = -1;
};

/// What all troops of the world map share: an id, the widgets of their pooled animation, and a way of walking.
/// The widgets are bound while there is an animation, and only then.
class TroopFigure : public EntityNode, protected UiBinding {
public:
    virtual int getTroopID() const { return troopId; }
    virtual void setTroopID(int id) { troopId = id; }
    const std::string& getCurrentAnimationName() const { return animationName; }
    bool isSounding() const { return soundId >= 0; }

    void joinTroopLayer();
    /// Starts, adjusts or stops the marching sound, by the distance to the camera.
    void updateRunVolome();

protected:
    enum Facing { kUpRight, kUpLeft, kDownRight, kDownLeft };

    explicit TroopFigure(int marchingSound = kNoSound);

    /// False when the table has no such animation.
    bool takeAnimation(int animationId, const std::string& firstClip);
    void playClip(std::string_view name);
    /// Gives the animation back, in silence, and leaves the map.
    void leaveMap();

    /// Those further south stand in front.
    void standAt(engine::Vec2 position);
    /// Stands on the curve. Answers where it leads from there; nothing while it runs level.
    std::optional<Facing> standOn(const Spline& curve, float share);
    static std::optional<Facing> facingOf(engine::Vec2 direction);
    void tryStartSound();

    engine::Node* getBindingRoot() const override { return animation; }
    const std::string& getBindingFile() const override;
    engine::Ref* getBindingOwner() override { return this; }

    int troopId = -1;
    std::string animationName; // the clip that was chosen last

private:
    void stopSound();

    const int marchingSound;
    int soundId = -1;
};
