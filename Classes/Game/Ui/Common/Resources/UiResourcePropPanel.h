#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"

/// The props that give what is missing, one tab for each needed resource.
// Not built yet.
class UiResourcePropPanel : public UiTemplate {
public:
    void attachDynamicResGroup(const std::vector<DynamicResourceEntry>& /*group*/) { }
    void refreshSelectTab(int /*type*/, int /*param*/, int /*need*/) { }
};
