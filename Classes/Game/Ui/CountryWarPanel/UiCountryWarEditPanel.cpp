#include "Game/Ui/CountryWarPanel/UiCountryWarEditPanel.h"

#include "Game/Framework/GameManager.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarEditMaps.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiCountryWarEditPanel> kRegistration(kUiCountryWarEditPanel);

static MapEditor& currentEditor()
{
    switch (GameManager::getInstance()->getcurrStage()) {
    case kCountryWarEditRoadStage:
        return *CountryWarEditRoadMap::getInstance();
    case kCountryWarEditResourceStage:
        return *CountryWarEditResourceMap::getInstance();
    case kCountryWarEditAmbushStage:
        return *CountryWarEditAmbushMap::getInstance();
    case kCountryWarEditCityStage:
        return *CountryWarEditMapCity::getInstance();
    default:
        return *CountryWarEditMap::getInstance();
    }
}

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
    bindClick(
        "btn_confirm", [this] { placeDot(); }, kNoSound);
    const bool editsRoads = GameManager::getInstance()->getcurrStage() == kCountryWarEditRoadStage;
    getWidget("txt_info_0")->setVisible(!editsRoads);
    getWidget("txt_info_1")->setVisible(editsRoads);
    auto* area = getWidget<engine::Layout>("layout_touch");
    area->setSwallowTouches(false);
    area->addMultiTouchEventListener([this](engine::Widget*, const std::vector<engine::Touch*>& touches,
                                         engine::TouchPhase phase) { fingers.follow(touches, phase); });
}

void UiCountryWarEditPanel::onShow() { observe(kEditorDotSelected, &UiCountryWarEditPanel::onDotResSelected); }

void UiCountryWarEditPanel::onDotResSelected()
{
    if (const engine::Node* dot = CountryWarEditResourceMap::getInstance()->getSelectedDot()) {
        setText(fieldX, formatted("%.1f", dot->getPositionX()));
        setText(fieldY, formatted("%.1f", dot->getPositionY()));
    }
}

static float numberIn(const engine::TextField& field)
{
    const float number = std::strtof(field.getString().c_str(), nullptr);
    return std::isfinite(number) ? number : 0;
}

void UiCountryWarEditPanel::placeDot() const
{
    if (engine::Node* dot = CountryWarEditResourceMap::getInstance()->getSelectedDot())
        dot->setPosition(numberIn(*fieldX), numberIn(*fieldY));
}
