#pragma once

#include "Game/Ui/Common/Cells/CellPictures.h"

// Frames of ui/chatRoom/chatRoom.plist, which is always loaded.
extern const PictureTable g_ChatChannelImg; // channel
extern const PictureTable g_ChatCampImg; // the world map's camp
