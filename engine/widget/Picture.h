#pragma once

#include "engine/draw/Sprite.h"
#include "engine/picture/SpriteFrame.h"

#include <string_view>

namespace engine {

/// What the pictures of widgets have in common.
inline constexpr Color kDimmed { 130, 130, 130, 255 }; // not bright, or disabled without a picture for it

/// False when the picture shows this already or there is none of that name: the old one stays.
bool changePicture(NineSlice* picture, std::string_view name, PictureKind kind);
/// The size that the picture has by itself.
Size getPictureSize(const Sprite* picture);

/// Puts a picture into the middle of a widget: stretched to its size, or as large as it is.
void centerPicture(NineSlice* picture, Size widget, bool stretched);

/// Shows the first part of a picture along a way of this size: 0 nothing, 1 all of it.
/// Sliced pictures get shorter, others are cut.
void showPart(NineSlice* picture, SpriteFrame* whole, Size size, float ratio, bool fromRight);

} // namespace engine
