#pragma once

#include "Game/Runtime/GameText.h"
#include "engine/Forward.h"
#include "engine/base/Types.h"

// What screens do to a widget, in one call each.

inline constexpr engine::Color kPureRed { 255, 0, 0, 255 };
inline constexpr engine::Color kPureGreen { 0, 255, 0, 255 };
inline constexpr engine::Color kPureWhite { 255, 255, 255, 255 };
inline constexpr engine::Color kSoftRed { 233, 24, 24, 255 };
inline constexpr engine::Color kSoftGreen { 71, 208, 71, 255 };
inline constexpr engine::Color kSoftGold { 245, 199, 91, 255 };
inline constexpr engine::Color kPaleBlue { 224, 229, 244, 255 };
inline constexpr engine::Color kPaleGrey { 181, 188, 207, 255 };
inline constexpr engine::Color kDimBlue { 146, 156, 203, 255 };

/// A number, a text, or a record's fixed-width field.
template <class Label> void setText(Label* label, const TextValue& value) { label->setString(value.toString()); }
/// Red while something lacks.
void markShortage(engine::Text* label, bool isShort, engine::Color otherwise = kPureGreen);
/// 0 to 100; 0 of a whole of 0.
int percentOf(long long part, long long whole);

void setAllVisible(std::initializer_list<engine::Node*> nodes, bool visible);
template <class Nodes> void setAllVisible(const Nodes& nodes, bool visible)
{
    for (auto* node : nodes)
        node->setVisible(visible);
}
/// Shows the node at this place and hides the others; all, for a place outside.
template <class Nodes> void showOneOf(const Nodes& nodes, int place)
{
    for (auto* node : nodes)
        node->setVisible(place-- == 0);
}
/// A notification dot: it stays dark while dots are switched off altogether.
void showDot(engine::Node* dot, bool isDue);

/// A player's round portrait, and his square one.
void showPortrait(engine::ImageView* image, int portraitId);
void showSquarePortrait(engine::ImageView* image, int portraitId);
void showVipLevel(engine::ImageView* image, int level);

void playSound(int soundId); // nothing for kNoSound
