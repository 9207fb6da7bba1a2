/*
 * Declares the panel in which a nation follows its level and administers its capitals and cantons.
 * The private methods fall into redraws, which copy the tables into widgets, and handlers, which
 * answer taps and server messages and then call the redraws. They share the Condition members:
 * redraws set them and the button's handler reads them.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

struct CountryCity;
struct NationEntry;
struct NationLevelConfig;

/// The nation's level with the conditions of the next, and its capitals and cantons.
class UiNationAdministrationPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    /// Its tick is what a tap on the button goes by.
    struct Condition {
        void show(const std::string& words, bool isMet) const;
        bool isMet() const { return tick->isVisible(); }

        engine::Text* text = nullptr;
        // Set by bindCondition, which must run before show or isMet, as both use it without a
        // check.
        engine::Node* tick = nullptr;
    };
    void bindCondition(Condition& condition, const char* name);

    void refreshPanel();
    void refreshBaseInfo();
    void showStanding(const NationEntry& entry, const NationLevelConfig& level);
    // Serves level 0 only; showConditions serves the levels from 1 to 3.
    void showOwnCapital();
    void showConditions(const NationEntry& entry, const NationLevelConfig& level);
    void refreshTimer();
    void refreshCapitalListInfo();
    void refreshCantonListInfo();
    void addSection(const char* titleLayout, const std::vector<CountryCity>& cities);
    // Refills existing rows; the two list methods above build them.
    void refreshListItems();

    void askForNextLevel();
    void onRecvCityInfoBroadcast();
    void onCantonOpenSuccess(const int& cityId);
    void onCantonCancelSuccess(const int& cityId);
    void onRecvLevelUpSuccess();

    engine::ListView* list = nullptr;
    engine::Node* noCantons = nullptr;
    engine::Text* txtTimeCaption = nullptr;
    engine::Text* txtTime = nullptr;
    // time is updated each second by refreshTimer, the others when the heading is redrawn.
    Condition ownCapital, capitals, cantons, development, time;
};
