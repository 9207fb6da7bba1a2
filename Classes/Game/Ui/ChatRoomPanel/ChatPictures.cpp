/*
 * Holds the picture frames for chat channels and world map camps. The number of a channel or camp
 * is the index, so the order must stay; camps 0, 9 and 10 share one flag.
 */
#include "Game/Ui/ChatRoomPanel/ChatPictures.h"

static constexpr const char* kChannels[] = {
    "chatRoom/Dialog_ShiJie.png",
    "chatRoom/Dialog_ShiLi.png",
    "chatRoom/Dialog_SiLiao.png",
    "chatRoom/Dialog_XiTong.png",
};
const PictureTable g_ChatChannelImg(kChannels);

static constexpr const char* kCamps[] = {
    "chatRoom/FD_Ka_Flag_Zhou.png",
    "chatRoom/FD_Ka_Flag_Qi.png",
    "chatRoom/FD_Ka_Flag_Chu.png",
    "chatRoom/FD_Ka_Flag_Qin.png",
    "chatRoom/FD_Ka_Flag_Yan.png",
    "chatRoom/FD_Ka_Flag_Zhao.png",
    "chatRoom/FD_Ka_Flag_Wei.png",
    "chatRoom/FD_Ka_Flag_Han.png",
    "chatRoom/FD_Ka_Flag_Yue.png",
    "chatRoom/FD_Ka_Flag_Zhou.png",
    "chatRoom/FD_Ka_Flag_Zhou.png",
};
const PictureTable g_ChatCampImg(kCamps);
