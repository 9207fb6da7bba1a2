#pragma once

#include <string>
#include <string_view>

struct UserLoginItem {
    char account[32];
    char password[32]; // or the token of a guest or phone login
    int accountId;
    bool isPhone;
    bool isGuest;
};

/// The logins that this device remembers, the latest first. Passwords lie in the protected store.
class UserLoginItems {
public:
    static constexpr int kCapacity = 16;

    /// Reads them from the settings.
    void init();
    int getUserItemCount() const { return count; }
    bool isUserLoginItemsEmpty() const { return count == 0; }
    /// -1 when there is none.
    int findUserItem(int accountId) const;
    bool getUserItem(int index, UserLoginItem* out) const;
    /// The last one drops off when the list is full.
    bool insertUserItem(
        int index, const char* account, const char* password, int accountId, bool isPhone, bool isGuest);
    bool removeUserItem(int index);
    void moveToFront(int index);
    /// All of them or none: a guest has no other key to his account.
    void flush();

private:
    void readMissingPasswords();

    UserLoginItem items[kCapacity] {};
    int count = 0;
};
