/*
 * Keeps one building place locked until the main house has the level its config row asks for, and
 * hands taps on an open place to Manor. Manor numbers the field through setFieldId, which checks
 * the level; each message about the main house repeats that check, and onClicked goes by the lock
 * it leaves.
 */
#include "Game/Manor/ManorBuildField.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/Text.h"
#include "engine/widget/Widget.h"

void ManorBuildField::onInit()
{
    bind(imgLock, "img_lock");
    bind(txtLock, "txt_lock");
    imgBuildField = bindTouchArea("img_build_field", [this] { onClicked(); });
    imgBuildField->setSwallowTouches(true);
    observe(kBuildingChanged, &ManorBuildField::onRecvOperateResult);
}

int ManorBuildField::getMissingLevel() const
{
    const auto* field = findConfig<BuildingResourceConfig>(fieldId);
    const BuildingEntry house = homeCity().getKingHouseEntry();
    return field && house.buildingId != -1 && house.level < field->openLevel ? field->openLevel : 0;
}

void ManorBuildField::setFieldId(int id)
{
    fieldId = id;
    if (!findConfig<BuildingResourceConfig>(id) || homeCity().getKingHouseEntry().buildingId == -1)
        return;
    // Zero also stands for "unknown", so the check above must come first, or a field would open
    // before the house is known. With openLevel 5, a house at level 4 gives 5 and the text asks
    // for it; at level 5 the answer is 0 and the lock goes.
    if (const int level = getMissingLevel())
        txtLock->setString(formatText(kLevelNeededText, level));
    else
        setLocked(false);
}

void ManorBuildField::setLocked(bool lock)
{
    locked = lock;
    imgLock->setVisible(lock);
}

void ManorBuildField::onRecvOperateResult(int buildingType)
{
    if (fieldId != -1 && buildingType == kMainHouse)
        setFieldId(fieldId);
}

void ManorBuildField::onClicked()
{
    manorwork::playClick();
    if (fieldId == -1)
        return;
    if (!locked)
        Manor::getInstance()->onClickStationField(fieldId - 1);
    else if (const int level = getMissingLevel())
        showMessageWarnFormat(kLevelNeededText, level);
}
