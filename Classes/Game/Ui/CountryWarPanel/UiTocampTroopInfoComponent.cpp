/*
 * Fills the plate of one encamped troop and turns its still part into a picture. onInit binds the
 * widgets, bindData writes a camp's record into them and ends by baking nodeStatic into a render
 * texture under nodeRender. The fight animation stays a live node that is switched on its own.
 * destroy throws the pictures away, so a plate that is used again has nothing baked until the next
 * bindData.
 */
#include "Game/Ui/CountryWarPanel/UiTocampTroopInfoComponent.h"

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/World/TroopFigure.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/RenderTexture.h"

UiTocampTroopInfoComponent* UiTocampTroopInfoComponent::create()
{
    auto* plate = make<UiTocampTroopInfoComponent>(kLayout);
    plate->setScale(1.5f);
    return plate;
}

void UiTocampTroopInfoComponent::onInit()
{
    static constexpr int kMaskTag = 1024;
    bind(txtName, "txt_name");
    bind(txtNameRed, "txt_name_red");
    bind(txtTime, "txt_time");
    bind(imgHero, "img_hero");
    bind(imgCamp, "img_camp");
    bind(imgHide, "img_hide");
    bind(imgHeadRed, "img_head_red");
    bindAll(sideMarkers, { "img_self", "img_sameCamp", "img_enemy" });
    bindAll(sideBackgrounds, { "img_bg_self", "img_bg_sameCamp", "img_bg_enemy" });
    bindAll(stars, "star_%d");
    bind(nodeRender, "node_render");
    bind(nodeStatic, "node_static");
    bind(nodeDynamic, "node_dynamic");
    bind(nodeFight, "node_fight_anim");

    // The tag marks the mask as present, so that a second run over the same widgets does not stack
    // another one.
    if (engine::Node* head = getWidget("node_head"); !head->getChildByTag(kMaskTag)) {
        engine::Node* clip = getWidget("spr_clip");
        clip->setVisible(true);
        head->addChild(HelperUtils::createStencilMask(imgHero, clip, false, 0.1f), 0, kMaskTag);
    }
    imgHero->ignoreContentAdaptWithSize(false);
}

void UiTocampTroopInfoComponent::bindData(const CountryEncampMain& encamp)
{
    static constexpr int kRedMode = 1, kHiddenMode = 2;
    const bool isRed = encamp.groupMode == kRedMode;
    setText(isRed ? txtNameRed : txtName, encamp.ownerName);
    // The unused label is emptied because the plate may have shown another camp in the other mode
    // before.
    setText(isRed ? txtName : txtNameRed, "");
    imgHeadRed->setVisible(isRed);
    imgHide->setVisible(encamp.groupMode == kHiddenMode);
    showSquarePortrait(imgHero, encamp.ownerPortrait);
    setText(txtTime, encamp.fighting);

    const bool isOwn = encamp.ownerId == player().role.playerId;
    // The owner is tested before the camp, so the player's own troop is never marked as merely one
    // of his camp.
    const Side side = isOwn ? kSelf : isOwnStageCamp(encamp.camp) ? kSameCamp : kEnemy;
    showOneOf(sideMarkers, side);
    showOneOf(sideBackgrounds, side);
    showStars(encamp.starCount);
    showFrame(imgCamp, g_CountryWarCampFlagsSmall[encamp.camp]);
    // Has to come last: the picture keeps what the widgets show at this moment, and later changes
    // under nodeStatic stay unseen until the next bake.
    buildStaticCache();
}

/// From the sixth on, the stars turn red one by one.
void UiTocampTroopInfoComponent::showStars(int count)
{
    static constexpr int kStars = 5;
    static constexpr engine::Vec2 kPlaces[kStars][kStars] = {
        { { -0.71f, 109.57f } },
        { { -11, 107 }, { 11, 107 } },
        { { -17.2f, 106.68f }, { -0.71f, 109.57f }, { 15.79f, 106.68f } },
        { { -11, 107 }, { 11, 107 }, { -22, 100 }, { 22, 100 } },
        { { -29.7f, 95.68f }, { -17.2f, 106.68f }, { -0.71f, 109.57f }, { 15.79f, 106.68f }, { 28.28f, 95.57f } },
    };
    // Row n - 1 holds the places for n stars, so 3 stars use row 2. Five or more use the last row,
    // and so does 0, where no star is visible anyway.
    const auto& places = kPlaces[count >= 1 && count < kStars ? count - 1 : kStars - 1];
    for (int i = 0; i < kStars; ++i) {
        stars[i]->setVisible(count > i);
        // With a count of 7 the first two stars are red, as 7 > 5 and 7 > 6, and the other three
        // stay white.
        stars[i]->setColor(count > kStars + i ? kPureRed : kPureWhite);
        stars[i]->setPosition(places[i]);
    }
}

// The texture is made at the first bake and drawn into again later. If it cannot be made, the node
// is left untouched.
void UiTocampTroopInfoComponent::bake(engine::Node* node, engine::RenderTexture*& cache)
{
    static constexpr int kWidth = 256, kHeight = 280;
    if (!cache) {
        cache = engine::RenderTexture::create(kWidth, kHeight);
        if (!cache)
            return;
        cache->setCascadeOpacityEnabled(true);
        nodeRender->addChild(cache);
    }
    // The node is shown just for the drawing and hidden again after it, or it would appear twice,
    // live and baked.
    node->setVisible(true);
    node->setPosition(kWidth / 2.f, kHeight / 2.f);
    cache->bake(node);
    node->setVisible(false);
}

void UiTocampTroopInfoComponent::showFightAnim(bool on) { showTroopFight(nodeFight, on); }

/// It waits in the pool without its pictures: a full map has had hundreds of camps.
void UiTocampTroopInfoComponent::destroy()
{
    stopAllActions();
    removeFromParent();
    nodeRender->removeAllChildren();
    // The textures went with the children of nodeRender. A pointer left set would make the next
    // bake draw into a texture that is no longer attached.
    staticCache = dynamicCache = nullptr;
}
