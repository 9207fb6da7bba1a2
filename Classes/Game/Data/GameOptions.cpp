#include "Game/Data/GameOptions.h"

#include "Game/Runtime/FpsHelper.h"
#include "engine/base/Log.h"
#include "engine/store/Settings.h"

namespace {

/// A key and the field of the same meaning.
struct Option {
    constexpr Option(const char* section, const char* key, int GameOptions::* field, int fallback)
        : section(section)
        , key(key)
        , number(field)
        , fallback(fallback)
    {
    }
    constexpr Option(const char* section, const char* key, float GameOptions::* field, double fallback)
        : section(section)
        , key(key)
        , real(field)
        , fallback(fallback)
    {
    }
    constexpr Option(const char* section, const char* key, std::string GameOptions::* field)
        : section(section)
        , key(key)
        , text(field)
    {
    }

    void read(GameOptions& options, const INIReader& reader) const
    {
        if (number)
            options.*number = static_cast<int>(reader.GetInteger(section, key, static_cast<int64_t>(fallback)));
        else if (real)
            options.*real = static_cast<float>(reader.GetReal(section, key, fallback));
        else
            options.*text = reader.Get(section, key, "");
    }

    const char* section;
    const char* key;
    int GameOptions::* number = nullptr;
    float GameOptions::* real = nullptr;
    std::string GameOptions::* text = nullptr;
    double fallback = 0;
};

constexpr Option kOptions[] = {
    { "GameConfig", "intraGatewayServerIp", &GameOptions::intraGatewayServerIp },
    { "GameConfig", "intraGatewayServerPort", &GameOptions::intraGatewayServerPort, 8001 },
    { "Resolution", "Height", &GameOptions::Height, 750 },
    { "Resolution", "Width", &GameOptions::Width, 1334 },
    { "GameConfig", "downloadResourceURL", &GameOptions::downloadResourceURL },
    { "GameConfig", "googleCDNResourceURL", &GameOptions::googleCDNResourceURL },
    { "GameConfig", "versionFile", &GameOptions::versionFile },
    { "GameConfig", "displayFps", &GameOptions::displayFps, 0 },
    { "ThirdParty", "thirdPartySdkType", &GameOptions::thirdPartySdkType, 0 },
    { "GameConfig", "distancArrival", &GameOptions::distancArrival, 0 },
    { "GameConfig", "flagCellBlood", &GameOptions::flagCellBlood, 0 },
    { "GameConfig", "openNormalGrid", &GameOptions::openNormalGrid, 0 },
    { "GameConfig", "chessBoardDegree", &GameOptions::chessBoardDegree, 0 },
    { "GameConfig", "chessBoardStretch", &GameOptions::chessBoardStretch, 0.01 },
    { "GameConfig", "chessGridWidth", &GameOptions::chessGridWidth, 0 },
    { "GameConfig", "chessGridHeight", &GameOptions::chessGridHeight, 0 },
    { "GameConfig", "chessBoardAnchorX", &GameOptions::chessBoardAnchorX, 0 },
    { "GameConfig", "chessBoardAnchorY", &GameOptions::chessBoardAnchorY, 0 },
    { "GameConfig", "randLastNameCount", &GameOptions::randLastNameCount, 0 },
    { "GameConfig", "randManNameCount", &GameOptions::randManNameCount, 0 },
    { "GameConfig", "randWomanNameCount", &GameOptions::randWomanNameCount, 0 },
    { "Manor", "SlideDeceleration", &GameOptions::ManorSlideDeceleration, 0.1 },
    { "Manor", "SlideMaxSpeed", &GameOptions::ManorSlideMaxSpeed, 100 },
    { "Manor", "Scale", &GameOptions::Scale, 1 },
    { "CountryWar", "SlideMaxSpeed", &GameOptions::CountryWarSlideMaxSpeed, 1000 },
    { "CountryWar", "ScaleMaxSpeed", &GameOptions::ScaleMaxSpeed, 1 },
    { "CountryWar", "SlideDeceleration", &GameOptions::CountryWarSlideDeceleration, 100 },
    { "CountryWar", "ScaleDeceleration", &GameOptions::ScaleDeceleration, 100 },
    { "CountryWar", "MaxScale", &GameOptions::MaxScale, 0.8 },
    { "CountryWar", "MinScale", &GameOptions::MinScale, 0.2 },
    { "CountryWar", "LeaveMaxTime", &GameOptions::LeaveMaxTime, 1 },
    { "CountryWar", "CountryWarFogBlurAttackBound", &GameOptions::CountryWarFogBlurAttackBound, 24 },
    { "CountryWar", "CountryWarFogBlurCampBound", &GameOptions::CountryWarFogBlurCampBound, 24 },
    { "Ui", "ClickedEventMoveThrehold", &GameOptions::ClickedEventMoveThrehold, 0.04375 },
    { "Ui", "TextFieldOffsetY", &GameOptions::TextFieldOffsetY, 0 },
    { "Drag", "HolerTime", &GameOptions::HolerTime, 0.1 },
    { "Ui", "BloodTipsRangeX", &GameOptions::BloodTipsRangeX, 0 },
    { "Ui", "bloodTipsRangeY", &GameOptions::bloodTipsRangeY, 0 },
    { "Ui", "bloodTipsYNormal", &GameOptions::bloodTipsYNormal, 0 },
    { "Ui", "bloodTipsYSkill", &GameOptions::bloodTipsYSkill, 0 },
    { "Drag", "DragEventMoveThreholdX", &GameOptions::DragEventMoveThreholdX, 10 },
    { "Drag", "DragEventMoveThreholdY", &GameOptions::DragEventMoveThreholdY, 10 },
    { "GameConfig", "soldierScale", &GameOptions::soldierScale, 0.7 },
    { "GameConfig", "soldierRow", &GameOptions::soldierRow, 5 },
    { "GameConfig", "soldierCol", &GameOptions::soldierCol, 5 },
    { "GameConfig", "soldierRandSpeed", &GameOptions::soldierRandSpeed, 10 },
    { "GameConfig", "soldierSmokeInterval", &GameOptions::soldierSmokeInterval, 0.2 },
    { "GameConfig", "slideGenstureDistance", &GameOptions::slideGenstureDistance, 50 },
    { "GameConfig", "maxVoiceRecordTime", &GameOptions::maxVoiceRecordTime, 10 },
    { "GameConfig", "rollMessageInterval", &GameOptions::rollMessageInterval, 4 },
    { "GameConfig", "talkInterval", &GameOptions::talkInterval, 2 },
    { "GameConfig", "BGMFadeTime", &GameOptions::BGMFadeTime, 2 },
    { "GameConfig", "maxAnswerTime", &GameOptions::maxAnswerTime, 1200 },
    { "GameConfig", "minAnswerTime", &GameOptions::minAnswerTime, 1000 },
    { "GameConfig", "maxSupriseTime", &GameOptions::maxSupriseTime, 1200 },
    { "GameConfig", "minSupriseTime", &GameOptions::minSupriseTime, 1000 },
    { "GameConfig", "smsSendInterval", &GameOptions::smsSendInterval, 50 },
    { "GameConfig", "dupSweepInterval", &GameOptions::dupSweepInterval, 0.5 },
    { "GameConfig", "chatMinLevel", &GameOptions::chatMinLevel, 5 },
    { "GameConfig", "chatMessageTime", &GameOptions::chatMessageTime, 2 },
    { "GameConfig", "enableChangeHeroLimit", &GameOptions::enableChangeHeroLimit, 0 },
    { "LoginMsg", "ConnectServer", &GameOptions::ConnectServer },
    { "LoginMsg", "CheckUpdate", &GameOptions::CheckUpdate },
    { "LoginMsg", "StartDownload", &GameOptions::StartDownload },
    { "LoginMsg", "UpdateProgress", &GameOptions::UpdateProgress },
    { "LoginMsg", "DownloadProgress", &GameOptions::DownloadProgress },
    { "LoginMsg", "Uncompress", &GameOptions::Uncompress },
    { "LoginMsg", "LoadConfigProgress", &GameOptions::LoadConfigProgress },
    { "LoginMsg", "LoadConfig", &GameOptions::LoadConfig },
    { "LoginMsg", "VersionLow", &GameOptions::VersionLow },
    { "LoginMsg", "Music", &GameOptions::Music },
    { "LoginMsg", "DownloadResFail", &GameOptions::DownloadResFail },
    { "LoginMsg", "CreateFail", &GameOptions::CreateFail },
    { "LoginMsg", "NetworkFail", &GameOptions::NetworkFail },
    { "LoginMsg", "UncompressFail", &GameOptions::UncompressFail },
    { "LoginMsg", "FileNotComplete", &GameOptions::FileNotComplete },
    { "LoginMsg", "WarnTitle", &GameOptions::WarnTitle },
    { "DesignBgUi", "designBgUi1", &GameOptions::designBgUi1 },
    { "DesignBgUi", "designBgUi2", &GameOptions::designBgUi2 },
    { "GameConfig", "skipVersionCheck", &GameOptions::skipVersionCheck, 1 },
    { "GameConfig", "cloudSpeedX", &GameOptions::cloudSpeedX, 0.01 },
    { "GameConfig", "cloudSpeedY", &GameOptions::cloudSpeedY, 0.01 },
    { "GameConfig", "newGuideFogScale", &GameOptions::newGuideFogScale, 0.01 },
    { "GameConfig", "newGuideFogBlurRadius", &GameOptions::newGuideFogBlurRadius, 1 },
    { "GameConfig", "skipNewGuide", &GameOptions::skipNewGuide, 1 },
    { "GameConfig", "blurPass", &GameOptions::blurPass, 3 },
    { "GameConfig", "blurRadius", &GameOptions::blurRadius, 1 },
    { "Ui", "campHeadShowTime", &GameOptions::campHeadShowTime, 4 },
    { "GameConfig", "barbarianLevelLimit", &GameOptions::barbarianLevelLimit, 0 },
    { "GameConfig", "enableStall", &GameOptions::enableStall, 0 },
    { "GameConfig", "drawCardMaxZoomScale", &GameOptions::drawCardMaxZoomScale, 1 },
    { "GameConfig", "autoNymLowAgeMaxRecharge", &GameOptions::autoNymLowAgeMaxRecharge, 50 },
    { "GameConfig", "skipGuideTapCount", &GameOptions::skipGuideTapCount, 10 },
    { "Device", "lowPowerBatteryLevel", &GameOptions::lowPowerBatteryLevel, 60 },
    { "Device", "lowPowerCheckTime", &GameOptions::lowPowerCheckTime, 300 },
    { "ListView", "listViewRemoveItemFadeTime", &GameOptions::listViewRemoveItemFadeTime, 0.15 },
    { "ListView", "listViewRemoveItemMoveTime", &GameOptions::listViewRemoveItemMoveTime, 0.25 },
    { "ListView", "listViewRemoveItemScaleX", &GameOptions::listViewRemoveItemScaleX, 0.8 },
    { "ListView", "listViewRemoveItemScaleY", &GameOptions::listViewRemoveItemScaleY, 0.3 },
    { "Ui", "enableUiAnimtion", &GameOptions::enableUiAnimtion, 0 },
    { "Ui", "rollMessageMaxSpeedUpNum", &GameOptions::rollMessageMaxSpeedUpNum, 4 },
    { "Ui", "rollMessageDelStartNum", &GameOptions::rollMessageDelStartNum, 20 },
    { "QQGrop", "version", &GameOptions::QQGropVersion, 0 },
    { "QQGrop", "QQGropNum", &GameOptions::QQGropNum },
    { "QQGrop", "QQGropKey", &GameOptions::QQGropKey },
    { "MOB", "AppKey", &GameOptions::AppKey },
    { "MOB", "TemplateCode", &GameOptions::TemplateCode },
};

/// The bitmap fonts of an options file that names none.
constexpr const char* kFntFiles[] = {
    "image/font/vipFontNames.fnt",
    "image/font/font_fight_blood.fnt",
    "image/font/fnt_Ui_TitleNames.fnt",
    "image/font/fnt_Ui_SmallTitleName.fnt",
    "image/font/fnt_Ui_SkillNames.fnt",
    "image/font/fnt_Ui_LordName.fnt",
    "image/font/fnt_Ui_FightTimesNames.fnt",
    "image/font/fnt_Ui_FightingNames.fnt",
    "image/font/fnt_Ui_Fighting_Main.fnt",
    "image/font/fnt_passiveNames.fnt",
    "image/font/fnt_heroNames.fnt",
    "image/font/fnt_expeditionnormalNames.fnt",
    "image/font/fnt_expeditiongrayNames.fnt",
    "image/font/fnt_duplicateNames.fnt",
};

GameOptions* instance = nullptr;

} // namespace

GameOptions* GameOptions::GetInst()
{
    if (!instance)
        instance = new GameOptions;
    return instance;
}

void GameOptions::Destroy()
{
    delete instance;
    instance = nullptr;
}

bool GameOptions::LoadCfg()
{
    if (!readFile("config/common.ini"))
        return false;
    engine::log("GameOptions.LoadCfg\n");
    for (const Option& option : kOptions)
        option.read(*this, *reader);
    blurOpacity = static_cast<int>(reader->GetReal("GameConfig", "blurOpacity", 60));
    loadNumberedKeys();

    // Buttons read the shift of their pressed text from the store.
    engine::log("GameOptions.LoadCfg saveFile:%s", engine::settings::path().c_str());
    engine::settings::setFloat("KEY_BUTTON_TEXT_OFFSET", GetReal("Ui", "buttonDownTextOffset", 0));
    engine::settings::flush();

    reviewMode = true;
    groupEntryEnabled = false;
    engine::log("Load common.ini succeed");
    return true;
}

void GameOptions::loadNumberedKeys()
{
    for (int i = 0; i < 3; ++i) {
        const std::string number = std::to_string(i + 1);
        awardtype[i] = GetInteger("QQGrop", "awardtype" + number, 0);
        awardparam[i] = GetInteger("QQGrop", "awardparam" + number, 0);
        awardcount[i] = GetInteger("QQGrop", "awardcount" + number, 0);
    }
    for (int i = 0; i < 4; ++i) {
        const std::string number = std::to_string(i + 1);
        rollMessageMaxSpeed[i] = GetReal("Ui", "rollMessageMaxSpeed" + number, 2);
        rollMessageItem[i] = GetString("Ui", "rollMessageItem" + number, "rollMessageItem");
    }
    FntFiles.clear();
    const int fontCount = GetInteger("FntFile", "FntFileCount", 0);
    for (int i = 1; i <= fontCount; ++i)
        FntFiles.push_back(GetString("FntFile", "FntFile" + std::to_string(i), ""));
    if (fontCount < 1)
        FntFiles.assign(std::begin(kFntFiles), std::end(kFntFiles));
}

/// The file, old or new, doesn't know what the gateway has said.
bool GameOptions::Reload()
{
    const bool wasUnderReview = reviewMode;
    const std::string gateway = intraGatewayServerIp;
    const bool isReplaced = gateway != GetString("GameConfig", "intraGatewayServerIp", "");
    if (!LoadCfg())
        return false;
    reviewMode = wasUnderReview;
    if (isReplaced)
        intraGatewayServerIp = gateway;
    if (FpsHelper::getInstance()->isEnablePowerSave())
        enableUiAnimtion = 0;
    return true;
}
