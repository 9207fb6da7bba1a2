#pragma once

#include "Game/Framework/UiTemplate.h"

struct OfficialEntry;

/// The ruler chooses who shall fill a vacant post.
// Not built yet.
class UiNationOfficialAppointPanel : public UiTemplate {
public:
    void setLordItem(const OfficialEntry&) { }
};
