// The stages of the world map's five editors. No screen leads to them, and they need no server.

#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/World/CountryManager.h"
#include "Game/World/Editors/MapEditor.h"
#include "engine/layout/LayoutFile.h"

namespace {

// The same layout serves all five editors, for the preload and for the load in onStart.
constexpr const char* kLayout = "ui/countryWar/countryWarEditMap.csb";

// The editors differ in two things alone: the id, which picks the MapEditor, and whether touches
// are shown. onStart loads the editor before it opens the panel, and onEnd takes everything down
// again.
template <GameStageId kId, bool kShowsTouches> class EditorStage : public GameStage {
public:
    void startPreload() override { engine::preloadLayout(kLayout); }
    void onStart(const void*, int, int) override
    {
        editor().load(kLayout, "ui/countryWar/countryWarMap.plist");
        UiManager::getInstance()->openUi(kUiCountryWarEditPanel);
        // Holds for the first two stages below; the other three pass false.
        if (kShowsTouches)
            UiManager::getInstance()->openUi(kUiGameTouchEffect);
    }
    void breathe(float dt) override { editor().breathe(dt); }
    void onEnd() override
    {
        CountryManager::purgeInstance();
        editor().unload();
        AnimationManager::getInstance()->destroy();
        UiManager::getInstance()->clearStack(false);
        // Cleanup comes last, when the editor, the animations and the panels that may use the
        // images have let go of them.
        ResourceManager::getInstance()->cleanup();
    }

private:
    // The result is used without a test, so ofStage must have an editor for each id given to the
    // template.
    static MapEditor& editor() { return *MapEditor::ofStage(kId); }
};

using CountryWarEditStage = EditorStage<kCountryWarEditStage, true>;
using CountryWarEditRoadStage = EditorStage<kCountryWarEditRoadStage, true>;
using CountryWarEditResourceStage = EditorStage<kCountryWarEditResourceStage, false>;
using CountryWarEditAmbushStage = EditorStage<kCountryWarEditAmbushStage, false>;
using CountryWarEditCityStage = EditorStage<kCountryWarEditCityStage, false>;

// Constructing these constants registers the stages during static initialisation; nothing has to
// call them.
const RegisterStage<CountryWarEditStage> kBorders(kCountryWarEditStage);
const RegisterStage<CountryWarEditRoadStage> kRoads(kCountryWarEditRoadStage);
const RegisterStage<CountryWarEditResourceStage> kPoints(kCountryWarEditResourceStage);
const RegisterStage<CountryWarEditAmbushStage> kForts(kCountryWarEditAmbushStage);
const RegisterStage<CountryWarEditCityStage> kCities(kCountryWarEditCityStage);

} // namespace
