/*
 * Works as a thin layer over whichever map editor the current stage has. The stage decides which
 * buttons and boxes are shown, and each action looks its editor up again when it runs, so the
 * panel holds no editor of its own. Finger movements become camera and zoom speeds. The two number
 * fields serve the resource map alone: selecting a point there fills them, and confirming moves
 * the point to what they say.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarEditPanel.h"

#include "Game/Framework/GameManager.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/World/Editors/CountryWarEditAmbushMap.h"
#include "Game/World/Editors/CountryWarEditMap.h"
#include "Game/World/Editors/CountryWarEditResourceMap.h"
#include "Game/World/Editors/CountryWarEditRoadMap.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiCountryWarEditPanel> kRegistration(kUiCountryWarEditPanel);

static int currentStage() { return GameManager::getInstance()->getcurrStage(); }

// The result is dereferenced without a test, so call this only at a stage that has an editor.
static MapEditor& currentEditor() { return *MapEditor::ofStage(currentStage()); }

// Both callbacks ask for the editor at the time of the call, so the speeds reach the editor of the
// stage that is current then, not of the one at construction.
UiCountryWarEditPanel::UiCountryWarEditPanel()
    : fingers(
          this, "UiCountryWarEditPanelSpeed", [](engine::Vec2 speed) { currentEditor().setSpeed(speed); },
          [](float speed) { currentEditor().setScaleSpeed(speed); })
{
}

void UiCountryWarEditPanel::loadUiTypeConfiguration()
{
    destroyOnClose = false;
    stackUi = false;
    swallowTouches = false;
}

void UiCountryWarEditPanel::bindMembers()
{
    bind(fieldX, "textField_x");
    bind(fieldY, "textField_y");
    bindClick("btn_confirm", [this] { placeDot(); }, kNoSound);
    const bool editsRoads = currentStage() == kCountryWarEditRoadStage;
    getWidget("txt_info_0")->setVisible(!editsRoads);
    getWidget("txt_info_1")->setVisible(editsRoads);
    auto* area = getWidget<engine::Layout>("layout_touch");
    // The area covers the map, so touches must pass through it, or points beneath could not be
    // picked.
    area->setSwallowTouches(false);
    area->setMultiTouchCallback([this](engine::Widget*, const std::vector<engine::Touch*>& touches,
                                    engine::TouchPhase phase) { fingers.follow(touches, phase); });
    bindOperations();
}

// --- The designer's controls

static void addDotInView(bool isBandits)
{
    // New points appear in the middle of the view. The cast cuts the fraction off: a camera at
    // (120.9, 64.2) gives the point (120, 64).
    const engine::Vec2 middle = currentEditor().getCameraPosition();
    const int x = static_cast<int>(middle.x), y = static_cast<int>(middle.y);
    // Tested before the stage, since resources and bandits are placed at the same stage and the
    // flag alone tells them apart.
    if (isBandits)
        CountryWarEditResourceMap::getInstance()->addBarbarianDot(x, y);
    else if (currentStage() == kCountryWarEditResourceStage)
        CountryWarEditResourceMap::getInstance()->addResDot(x, y);
    else if (currentStage() == kCountryWarEditRoadStage)
        CountryWarEditRoadMap::getInstance()->addDot(x, y);
    else if (currentStage() == kCountryWarEditAmbushStage)
        CountryWarEditAmbushMap::getInstance()->addResDot(x, y);
    else
        CountryWarEditMap::getInstance()->addDot(x, y);
}

static void toggleEdgePoint()
{
    // The cast gives null both when nothing is selected and when the selected point is not a
    // linked one; either way nothing happens.
    if (auto* dot = dynamic_cast<LinkedDot*>(currentEditor().getSelectedDot()))
        dot->setEdgePoint(!dot->getEdgePoint());
}

void UiCountryWarEditPanel::bindOperations()
{
    // The city stage counts in "any" but has no flag of its own, so it offers just publishing and
    // the drag box.
    const bool borders = currentStage() == kCountryWarEditStage, roads = currentStage() == kCountryWarEditRoadStage,
               points = currentStage() == kCountryWarEditResourceStage,
               forts = currentStage() == kCountryWarEditAmbushStage,
               any = borders || roads || points || forts || currentStage() == kCountryWarEditCityStage;
    // A button that the stage does not offer is bound all the same and then hidden, so the layout
    // must hold each name used below.
    const auto button = [this](const char* name, bool isOffered, std::function<void()> action) {
        bindClick(name, std::move(action), kNoSound);
        getWidget(name)->setVisible(isOffered);
    };
    button("btn_publish", any, [] { currentEditor().publish(); });
    button("btn_add", borders || roads || forts, [] { addDotInView(false); });
    button("btn_add_resource", points, [] { addDotInView(false); });
    button("btn_add_bandits", points, [] { addDotInView(true); });
    button("btn_remove", borders || roads || points || forts,
        [] { currentEditor().removeDot(currentEditor().getSelectedDot()); });
    button("btn_edge", borders, toggleEdgePoint);
    button("btn_seed", roads, CountryWarEditRoadMap::generateRoadDetail);

    // The tick is read from the editor's present state, so the box agrees with the map from the
    // start.
    const auto option = [this](engine::CheckBox*& box, const char* name, bool isOffered, bool isTicked,
                            std::function<void(bool)> action) {
        bindCheckBox(box, name, std::move(action));
        box->setSelected(isTicked);
        box->setVisible(isOffered);
    };
    option(
        checkMove, "check_move", any, currentEditor().isDragMode(), [](bool on) { currentEditor().setDragMode(on); });
    // The test of the stage comes first and cuts the expression short, so the border map is not
    // asked for its state at another stage. The roads' box below does the same.
    option(checkTerritories, "check_territories", borders, borders && CountryWarEditMap::getInstance()->isRangeShown(),
        [](bool on) { CountryWarEditMap::getInstance()->drawCityRange(on); });
    option(checkStraight, "check_straight", roads, roads && CountryWarEditRoadMap::getInstance()->showsStraightRoads(),
        [](bool on) { CountryWarEditRoadMap::getInstance()->showStraightRoads(on); });
    // The number fields appear at the resource stage, and also at a stage that is none of the five
    // above. A layout without this node is accepted.
    if (engine::Node* coordinates = findWidget("node_coordinates"))
        coordinates->setVisible(points || !any);
}

// --- A point's place, by numbers

void UiCountryWarEditPanel::onShow() { observe(kEditorDotSelected, &UiCountryWarEditPanel::onDotResSelected); }

void UiCountryWarEditPanel::onDotResSelected()
{
    if (const engine::Node* dot = CountryWarEditResourceMap::getInstance()->getSelectedDot()) {
        setText(fieldX, formatted("%.1f", dot->getPositionX()));
        setText(fieldY, formatted("%.1f", dot->getPositionY()));
    }
}

// Reads a coordinate that is finite and fits a 32-bit integer. "12.5" gives 12.5, "abc" gives 0,
// "5e12" is cut to 1e9, and "inf" or "nan" gives 0. The test for finite numbers is needed because
// clamping would let a NaN through.
static float numberIn(const engine::TextField& field)
{
    static constexpr float kFarthest = 1e9f; // the tables hold whole numbers of 32 bits
    const float number = std::strtof(field.getString().c_str(), nullptr);
    return std::isfinite(number) ? std::clamp(number, -kFarthest, kFarthest) : 0;
}

void UiCountryWarEditPanel::placeDot() const
{
    if (engine::Node* dot = CountryWarEditResourceMap::getInstance()->getSelectedDot())
        dot->setPosition(numberIn(*fieldX), numberIn(*fieldY));
}
