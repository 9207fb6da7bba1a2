/*
 * Renames or narrows one entry in a layout file, opens the panel that uses it, and expects the
 * panel to open all the same while the lack is reported.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiBinding.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "sample/openings/Opening.h"
#include "tests/support/Journey.h"

namespace {

// The text in there is looked up in the file and its first occurrence gives way to instead.
struct Lack {
    int kind;
    const char* file;
    std::string_view there, instead;
};

void PrintTo(const Lack& lack, std::ostream* out) { *out << lack.there << " in " << lack.file; }

struct LackingWidget : Journey, testing::WithParamInterface<Lack> { };

TEST_P(LackingWidget, LeavesTheScreenUsable)
{
    const auto& [kind, name, there, instead] = GetParam();
    std::string layout = engine::files::read(name);
    const size_t at = layout.find(there);
    // A text that is not in the file would leave the layout whole, and the case would prove
    // nothing.
    ASSERT_NE(at, layout.npos);
    // The changed layout has to be in place before the panel is opened and reads it.
    file(name, layout.replace(at, there.size(), instead));

    std::string report;
    // The observer writes to a local variable, so it is taken off again before the test returns.
    // Of several reports the last stays.
    setMissingWidgetObserver([&](const std::string& line) { report = line; });
    engine::setLogObserver(nullptr); // the journey would complain
    const sample::Opening opening = sample::openingsOf(kind).back();
    if (opening.prepare)
        opening.prepare();
    step(1);
    // When the panel's stage is not the current one, only the stage is loaded, and the panel has
    // to come with it.
    if (!isInStage(opening.stage))
        GameManager::getInstance()->loadStage(opening.stage, kManorStage);
    else if (opening.open)
        opening.open();
    else
        UiManager::getInstance()->openUi(kind);
    step(4);
    EXPECT_TRUE(isOpen(kind));
    EXPECT_NE(report, "");
    setMissingWidgetObserver(nullptr);
}

INSTANTIATE_TEST_SUITE_P(OfAnUpdate, LackingWidget,
    testing::Values(Lack { kUiLoginNoticePanel, "ui/loginAccount/loginNoticePanel.csb", "txt_notice", "gone" },
        Lack { kUiResourcePropPanel, "ui/common/resourcePropPanel.csb", "0..4", "0..1" },
        Lack { kUiBuildingResourcePanel, "ui/building/looks.xml", "icon:img_effect_icon", "icon:gone" },
        Lack { kUiMilitaryPanel, "ui/looks.xml", "name:txt_cost", "name:gone" },
        Lack { kUiCountryWarMainPanel, "ui/countryWar/countryWarStateTimeNode.csb", "img_country_cup_bg", "gone" }));

} // namespace
