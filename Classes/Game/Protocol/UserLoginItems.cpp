/*
 * Holds the remembered logins in a fixed array and mirrors them in the settings, under keys
 * numbered by position. After init has loaded the array, an insertion, removal or move first looks
 * up passwords missing in memory, then changes the array and rewrites the whole list. The rewrite
 * is needed because one change can shift the position, and so the keys, of many entries.
 */
#include "Game/Protocol/UserLoginItems.h"

#include "Game/Runtime/ProtocolProcessor.h"
#include "engine/base/Utf8.h"
#include "engine/store/Settings.h"

namespace settings = engine::settings;

static std::string keyOf(const char* name, int index) { return name + std::to_string(index); }

void UserLoginItems::init()
{
    // A stored count outside 0 to 16 is clamped, which keeps the loop within the array.
    count = std::clamp(settings::getInt("QvpValidLoginCounts"), 0, kCapacity);
    for (int i = 0; i < count; ++i) {
        setFieldTerminated(items[i].account, settings::getText(keyOf("QvpAcc", i)));
        setFieldTerminated(items[i].password, settings::getSecret(keyOf("QvpPwd", i)));
        items[i].accountId = settings::getInt(keyOf("QvpAccID", i));
        items[i].isGuest = settings::getInt(keyOf("QvpIsGuest", i)) > 0;
        items[i].isPhone = settings::getInt(keyOf("QvpIsPhone", i)) > 0;
    }
}

int UserLoginItems::findUserItem(int accountId) const
{
    for (int i = 0; i < count; ++i)
        if (items[i].accountId == accountId)
            return i;
    return -1;
}

bool UserLoginItems::getUserItem(int index, UserLoginItem* out) const
{
    // The lower bound also catches the -1 of findUserItem, which readMissingPasswords passes on
    // unchecked.
    if (index < 0 || index >= count || !out)
        return false;
    *out = items[index];
    return true;
}

bool UserLoginItems::insertUserItem(
    int index, const char* account, const char* password, int accountId, bool isPhone, bool isGuest)
{
    // An index equal to count appends, except in a full list, where 15 is the highest allowed.
    if (index < 0 || index > count || index >= kCapacity)
        return false;
    readMissingPasswords();
    UserLoginItem item { .accountId = accountId, .isPhone = isPhone, .isGuest = isGuest };
    setField(item.account, { account, strnlen(account, sizeof(item.account)) });
    setField(item.password, { password, strnlen(password, sizeof(item.password)) });
    count = std::min(count + 1, kCapacity);
    // With 3 items and index 1, count is now 4 and items 1 and 2 move to 2 and 3, the last one
    // first so that none is overwritten too early. With 16 items count stays 16, and the old last
    // one is overwritten.
    std::move_backward(items + index, items + count - 1, items + count);
    items[index] = item;
    flush();
    return true;
}

bool UserLoginItems::removeUserItem(int index)
{
    if (index < 0 || index >= count)
        return false;
    readMissingPasswords();
    std::move(items + index + 1, items + count, items + index);
    --count;
    flush();
    return true;
}

void UserLoginItems::moveToFront(int index)
{
    if (index < 0 || index >= count)
        return;
    readMissingPasswords();
    // Index 2 turns A B C into C A B; the others keep their order.
    std::rotate(items, items + index, items + index + 1);
    flush();
}

/// The protected store may have been out of reach when the list was read, and the list is about to be written anew.
void UserLoginItems::readMissingPasswords()
{
    UserLoginItems saved; // in another order, when the last save failed
    saved.init();
    UserLoginItem found;
    // Entries are matched by account id, and only empty passwords are filled: one already in
    // memory wins over the stored one.
    for (int i = 0; i < count; ++i)
        if (!*items[i].password && saved.getUserItem(saved.findUserItem(items[i].accountId), &found))
            setFieldTerminated(items[i].password, engine::fieldText(found.password));
}

void UserLoginItems::flush()
{
    settings::writeTogether([this] {
        settings::setInt("QvpValidLoginCounts", count);
        for (int i = 0; i < count; ++i) {
            settings::setText(keyOf("QvpAcc", i), engine::fieldText(items[i].account));
            settings::setSecret(keyOf("QvpPwd", i), engine::fieldText(items[i].password));
            settings::setInt(keyOf("QvpAccID", i), items[i].accountId);
            settings::setInt(keyOf("QvpIsPhone", i), items[i].isPhone);
            settings::setInt(keyOf("QvpIsGuest", i), items[i].isGuest);
        }
        for (int i = count; i < kCapacity; ++i) // whom the player has deleted
            for (const char* name : { "QvpAcc", "QvpPwd", "QvpAccID", "QvpIsPhone", "QvpIsGuest" })
                settings::remove(keyOf(name, i));
    });
}
