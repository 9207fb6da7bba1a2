#pragma once

#include <functional>
#include <string>

class UiMessageBoxConsumeGoldPanel;
class UiMessageConsumeEconomyBoxPanel;
class UiTemplate;

enum message_box_consume_event { kConsumeConfirmed = 0, kConsumeCancelled = 1 };
using ConsumeGoldCallback = std::function<void(message_box_consume_event event)>;
using ConsumeEconomyCallback = std::function<void(UiTemplate* box)>;

// Asked before gold is spent. Once the player has ticked "don't ask again", the answer is yes at once, without a box,
// until the next logout. Null when nothing was shown.
UiMessageBoxConsumeGoldPanel* showMessageBoxConsumeGold(
    int textId, void* data, const ConsumeGoldCallback& callback, bool hideCheckBox);
UiMessageBoxConsumeGoldPanel* showMessageBoxConsumeGoldWithText(
    const std::string& text, void* data, const ConsumeGoldCallback& callback, bool hideCheckBox);

/// A text with its price, for any currency. Calls back only when the player agrees.
UiMessageConsumeEconomyBoxPanel* showMessageConsumeEconomyBoxWithText(
    const std::string& text, int awardType, int id, int cost, const ConsumeEconomyCallback& callback);
