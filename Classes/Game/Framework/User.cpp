#include "Game/Framework/User.h"

#include "Game/Runtime/TimeUtils.h"

static User* instance = nullptr;

User* User::sharedUser()
{
    if (!instance)
        instance = new User;
    return instance;
}

void User::purgeManager()
{
    delete instance;
    instance = nullptr;
}

void User::setServerTime(int time)
{
    serverTime = time;
    localTime = TimeUtils::currentTime();
}

int User::getServerTime() const { return TimeUtils::currentTime() + (serverTime - localTime); }
