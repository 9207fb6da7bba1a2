#pragma once

#include "Game/Data/IniOptions.h"

#include <string>
#include <vector>

/// The client's settings from "config/common.ini". A field bears the name of its key. They are read at launch and again
/// whenever the resource packages have been opened.
class GameOptions : public IniOptions {
public:
    static GameOptions* GetInst();
    void Destroy();

    bool LoadCfg();
    bool Reload();

    // The gateway; the login's version answer may name another one.
    std::string intraGatewayServerIp;
    int intraGatewayServerPort = 0;

    // The design resolution.
    int Width = 0;
    int Height = 0;

    std::string downloadResourceURL;
    std::string googleCDNResourceURL;
    std::string versionFile;
    int displayFps = 0;

    // The battle board.
    int distancArrival = 0;
    int flagCellBlood = 0;
    int openNormalGrid = 0;
    float chessBoardDegree = 0;
    float chessBoardStretch = 0;
    int chessGridWidth = 0;
    int chessGridHeight = 0;
    int chessBoardAnchorX = 0;
    int chessBoardAnchorY = 0;

    // Player creation.
    int randLastNameCount = 0;
    int randManNameCount = 0;
    int randWomanNameCount = 0;
    int thirdPartySdkType = 0;

    // Cameras and gestures.
    float ManorSlideDeceleration = 0;
    float ManorSlideMaxSpeed = 0;
    float CountryWarSlideMaxSpeed = 0;
    float ScaleMaxSpeed = 0;
    float CountryWarSlideDeceleration = 0;
    float ScaleDeceleration = 0;
    float MaxScale = 0;
    float MinScale = 0;
    float LeaveMaxTime = 0;
    float ClickedEventMoveThrehold = 0;
    int TextFieldOffsetY = 0;
    float Scale = 0;
    float HolerTime = 0;
    int BloodTipsRangeX = 0;
    int bloodTipsRangeY = 0;
    int bloodTipsYNormal = 0;
    int bloodTipsYSkill = 0;
    int DragEventMoveThreholdX = 0;
    int DragEventMoveThreholdY = 0;

    // Soldiers on the board.
    float soldierScale = 0;
    int soldierRow = 0;
    int soldierCol = 0;
    int soldierRandSpeed = 0;
    float soldierSmokeInterval = 0;

    int slideGenstureDistance = 0;
    int maxVoiceRecordTime = 0;
    float rollMessageInterval = 0;
    float talkInterval = 0;
    float BGMFadeTime = 0;
    int maxAnswerTime = 0;
    int minAnswerTime = 0;
    int maxSupriseTime = 0;
    int minSupriseTime = 0;
    int smsSendInterval = 0;
    float dupSweepInterval = 0;
    int chatMinLevel = 0;
    float chatMessageTime = 0;
    int enableChangeHeroLimit = 0;

    // Texts of the login and download screens, which run before the string tables are there.
    std::string ConnectServer;
    std::string CheckUpdate;
    std::string StartDownload;
    std::string UpdateProgress;
    std::string DownloadProgress;
    std::string Uncompress;
    std::string LoadConfigProgress;
    std::string LoadConfig;
    std::string VersionLow;
    std::string Music;
    std::string DownloadResFail;
    std::string CreateFail;
    std::string NetworkFail;
    std::string UncompressFail;
    std::string FileNotComplete;
    std::string WarnTitle;
    std::string designBgUi1;
    std::string designBgUi2;

    // The community's chat group and its awards; the SMS service.
    int QQGropVersion = 0;
    int awardtype[3] = {};
    int awardparam[3] = {};
    int awardcount[3] = {};
    std::string QQGropNum;
    std::string QQGropKey;
    std::string AppKey;
    std::string TemplateCode;

    int skipVersionCheck = 0;
    float cloudSpeedX = 0;
    float cloudSpeedY = 0;
    float newGuideFogScale = 0;
    int newGuideFogBlurRadius = 0;
    int skipNewGuide = 0;
    float blurPass = 0;
    float blurRadius = 0;
    int blurOpacity = 0;
    int CountryWarFogBlurAttackBound = 0;
    int CountryWarFogBlurCampBound = 0;
    float campHeadShowTime = 0;

    int enableUiAnimtion = 0; // power saving switches it off and on
    int rollMessageMaxSpeedUpNum = 0;
    float rollMessageMaxSpeed[4] = {};
    std::string rollMessageItem[4];
    int rollMessageDelStartNum = 0;

    int barbarianLevelLimit = 0;
    int enableStall = 0;
    float drawCardMaxZoomScale = 0;
    int autoNymLowAgeMaxRecharge = 0;
    int skipGuideTapCount = 0;
    int lowPowerBatteryLevel = 0;
    int lowPowerCheckTime = 0;
    float listViewRemoveItemFadeTime = 0;
    float listViewRemoveItemMoveTime = 0;
    float listViewRemoveItemScaleX = 0;
    float listViewRemoveItemScaleY = 0;

    // Decided by the server. A reload sets only the second back.
    bool reviewMode = false;
    bool groupEntryEnabled = false;

    std::vector<std::string> FntFiles;

private:
    GameOptions() = default;
    void loadNumberedKeys();
};
