#include "engine/store/Settings.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <functional>
#include <memory>
#include <mutex>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>
#include <utility>

namespace engine::settings {

namespace {

    constexpr std::string_view kStoreName = "settings.db";
    constexpr std::string_view kKeyName = ".settings.key";

    constexpr size_t kKeyBytes = 32;
    constexpr size_t kNonceBytes = 12;
    constexpr size_t kTagBytes = 16;

    using Key = std::array<unsigned char, kKeyBytes>;
    using Fill = std::function<void(sqlite3_stmt*)>;

    /// Brings what was written to the disk, in a thread of its own: that may take as long as ten frames.
    class Syncing {
    public:
        ~Syncing()
        {
            if (thread.joinable())
                thread.join();
        }
        void begin(const std::string& place)
        {
            const std::lock_guard guard(lock);
            wanted = place;
            if (std::exchange(isRunning, true))
                return;
            if (thread.joinable())
                thread.join(); // it has ended already
            thread = std::thread([this] { run(); });
        }

    private:
        void run()
        {
            std::unique_lock guard(lock);
            while (!wanted.empty()) {
                const std::string place = std::exchange(wanted, {});
                guard.unlock();
                if (const int file = ::open(place.c_str(), O_RDONLY | O_CLOEXEC); file >= 0) {
                    fdatasync(file);
                    close(file);
                }
                guard.lock();
            }
            isRunning = false;
        }

        std::mutex lock; // never held during a sync
        std::string wanted;
        bool isRunning = false;
        std::thread thread;
    };

    /// The open file, and its values in memory, where they are read. They follow the writable folder, so that each run
    /// in a folder of its own has its own settings. What a full disk does not take holds until the program ends.
    struct Store {
        std::recursive_mutex lock;
        sqlite3* memory = nullptr;
        sqlite3* file = nullptr; // null when it cannot be opened
        std::string openPath;
        bool isTogether = false; // inside writeTogether()
        bool isRefused = false; // one of those writes, and so all of them
        bool isUnsaved = false; // the last write, or one of those
        Syncing syncing;

        ~Store()
        {
            sqlite3_close(file);
            sqlite3_close(memory);
        }

        void open()
        {
            const std::string wanted = path();
            if (memory && openPath == wanted)
                return;
            openPath = wanted;
            if (!wanted.empty())
                files::makeDirectories(files::writablePath());
            int result = openFile("");
            if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT) {
                setAside();
                result = openFile("");
            }
            if (result != SQLITE_OK) // a full disk has no room for the file that several programs would share
                result = openFile("PRAGMA locking_mode=EXCLUSIVE");
            if (result != SQLITE_OK) {
                log("settings: cannot open %s: %s; nothing is kept", wanted.c_str(), sqlite3_errstr(result));
                sqlite3_close(std::exchange(file, nullptr));
            }
            readAll();
        }

        /// In place of the one that was open. Answers with SQLite's result code.
        int openFile(const char* mode)
        {
            sqlite3_close(std::exchange(file, nullptr));
            if (openPath.empty())
                return SQLITE_CANTOPEN;
            if (const int result = sqlite3_open(openPath.c_str(), &file); result != SQLITE_OK)
                return result;
            sqlite3_busy_timeout(file, 2000);
            execute(file, mode);
            // With a write-ahead log a killed program loses nothing and a write costs no wait for the disk.
            execute(file, "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL");
            // The file is small: reading its table and its index finds damage now, not at some later write.
            return sqlite3_exec(file,
                "CREATE TABLE IF NOT EXISTS Settings (Key TEXT PRIMARY KEY, Value);"
                "SELECT count(Value) FROM Settings; SELECT count(*) FROM Settings WHERE Key >= ''",
                nullptr, nullptr, nullptr);
        }

        void readAll()
        {
            sqlite3_close(std::exchange(memory, nullptr));
            sqlite3_open(":memory:", &memory);
            if (sqlite3_backup* copy = file ? sqlite3_backup_init(memory, "main", file, "main") : nullptr) {
                sqlite3_backup_step(copy, -1);
                sqlite3_backup_finish(copy);
            }
            execute(memory, "CREATE TABLE IF NOT EXISTS Settings (Key TEXT PRIMARY KEY, Value)");
        }

        /// A damaged file would never keep anything again. It stays beside the new one, for whoever can rescue it.
        void setAside()
        {
            log("settings: %s is damaged; a new one begins", openPath.c_str());
            sqlite3_close(std::exchange(file, nullptr));
            for (const char* ending : { "", "-wal", "-shm", "-journal" })
                if (files::exists(openPath + ending))
                    files::rename(openPath + ending, openPath + ".damaged" + ending);
        }

        /// Runs one statement whose first parameter is the key; `row` sees the answer, when there is one.
        static bool run(sqlite3* database, const char* sql, std::string_view key, const Fill& bind, const Fill& row)
        {
            sqlite3_stmt* statement = nullptr;
            if (!database || sqlite3_prepare_v2(database, sql, -1, &statement, nullptr) != SQLITE_OK)
                return false;
            sqlite3_bind_text(statement, 1, key.data(), int(key.size()), SQLITE_TRANSIENT);
            if (bind)
                bind(statement);
            const int result = sqlite3_step(statement);
            if (result == SQLITE_ROW && row)
                row(statement);
            if (result != SQLITE_ROW && result != SQLITE_DONE)
                log("settings: %.*s: %s", int(key.size()), key.data(), sqlite3_errmsg(database));
            sqlite3_finalize(statement);
            return result == SQLITE_DONE;
        }

        void get(std::string_view key, const Fill& row)
        {
            const std::lock_guard guard(lock);
            open();
            run(memory, "SELECT Value FROM Settings WHERE Key = ?1", key, nullptr, row);
        }
        /// True when the file has it, too.
        bool write(const char* sql, std::string_view key, const Fill& bind)
        {
            const std::lock_guard guard(lock);
            open();
            run(memory, sql, key, bind, nullptr);
            // After a failure in writeTogether() SQLite may have ended the transaction, and this would stay.
            if (!isTogether || !isUnsaved)
                isUnsaved = !run(file, sql, key, bind, nullptr);
            return !isUnsaved;
        }
        bool set(std::string_view key, const Fill& bind)
        {
            return write("INSERT OR REPLACE INTO Settings VALUES (?1, ?2)", key, bind);
        }

        static bool execute(sqlite3* database, const char* sql)
        {
            return database && sqlite3_exec(database, sql, nullptr, nullptr, nullptr) == SQLITE_OK;
        }

        bool writeTogether(const std::function<void()>& writes)
        {
            const std::lock_guard guard(lock);
            if (isTogether) { // a part of something larger
                writes();
                return !isRefused && !isUnsaved;
            }
            open();
            execute(memory, "BEGIN");
            isUnsaved = !execute(file, "BEGIN IMMEDIATE");
            isRefused = false;
            isTogether = true;
            writes();
            isTogether = false;
            execute(memory, isRefused ? "ROLLBACK" : "COMMIT");
            isUnsaved = isRefused || isUnsaved || !execute(file, "COMMIT");
            if (isUnsaved) {
                log("settings: a write failed, and the file keeps none of those that belong to it");
                execute(file, "ROLLBACK");
            }
            return !isUnsaved;
        }
    };

    Store& store()
    {
        static Store instance;
        return instance;
    }

    /// It appears under its name only when all of it is on disk.
    bool makeKey(const std::string& place, Key& key)
    {
        if (RAND_bytes(key.data(), int(key.size())) != 1)
            return false;
        const std::string temporary = place + ".part";
        const int file = open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
        if (file < 0)
            return false;
        const bool written = ::write(file, key.data(), key.size()) == ssize_t(key.size()) && fsync(file) == 0;
        return close(file) == 0 && written && files::rename(temporary, place);
    }

    /// Random, made at the first use, in a file that only this user may read and that no copy of the store carries.
    /// One that cannot be read just now is never replaced: every saved password depends on it. One that was cut short
    /// is lost, and the passwords with it; a new one serves the next.
    bool readKey(Key& key)
    {
        const std::string place = files::writablePath().append(kKeyName);
        const int file = open(place.c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0 && errno == ENOENT)
            return makeKey(place, key);
        const ssize_t length = file >= 0 ? ::read(file, key.data(), key.size()) : -1;
        if (file >= 0)
            close(file);
        if (length < 0)
            log("settings: cannot read %s", place.c_str());
        return length == ssize_t(key.size()) || (length >= 0 && makeKey(place, key));
    }

    using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

    /// nonce, check value, text; the setting's name is checked too, so that two secrets can't be swapped.
    std::string encrypt(const Key& key, std::string_view name, std::string_view text)
    {
        std::string sealed(kNonceBytes + kTagBytes + text.size(), '\0');
        auto* bytes = reinterpret_cast<unsigned char*>(sealed.data());
        const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
        int length = 0;
        const bool done = RAND_bytes(bytes, kNonceBytes) == 1
            && EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), bytes) == 1
            && EVP_EncryptUpdate(cipher.get(), nullptr, &length, reinterpret_cast<const unsigned char*>(name.data()),
                   int(name.size()))
                == 1
            && EVP_EncryptUpdate(cipher.get(), bytes + kNonceBytes + kTagBytes, &length,
                   reinterpret_cast<const unsigned char*>(text.data()), int(text.size()))
                == 1
            && EVP_EncryptFinal_ex(cipher.get(), bytes + kNonceBytes + kTagBytes + length, &length) == 1
            && EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagBytes, bytes + kNonceBytes) == 1;
        return done ? sealed : std::string();
    }

    std::string decrypt(const Key& key, std::string_view name, std::string sealed)
    {
        if (sealed.size() < kNonceBytes + kTagBytes)
            return {};
        auto* bytes = reinterpret_cast<unsigned char*>(sealed.data());
        std::string text(sealed.size() - kNonceBytes - kTagBytes, '\0');
        auto* out = reinterpret_cast<unsigned char*>(text.data());
        const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
        int length = 0;
        const bool done = EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), bytes) == 1
            && EVP_DecryptUpdate(cipher.get(), nullptr, &length, reinterpret_cast<const unsigned char*>(name.data()),
                   int(name.size()))
                == 1
            && EVP_DecryptUpdate(cipher.get(), out, &length, bytes + kNonceBytes + kTagBytes, int(text.size())) == 1
            && EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagBytes, bytes + kNonceBytes) == 1
            && EVP_DecryptFinal_ex(cipher.get(), out + length, &length) == 1;
        return done ? text : std::string();
    }

    std::string columnBytes(sqlite3_stmt* row)
    {
        const void* bytes = sqlite3_column_blob(row, 0);
        return bytes ? std::string(static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(row, 0)))
                     : std::string();
    }

} // namespace

int getInt(std::string_view key, int fallback)
{
    store().get(key, [&](sqlite3_stmt* row) { fallback = sqlite3_column_int(row, 0); });
    return fallback;
}

bool getBool(std::string_view key, bool fallback) { return getInt(key, fallback) != 0; }

float getFloat(std::string_view key, float fallback)
{
    store().get(key, [&](sqlite3_stmt* row) { fallback = float(sqlite3_column_double(row, 0)); });
    return fallback;
}

std::string getText(std::string_view key, std::string_view fallback)
{
    std::string value(fallback);
    store().get(key, [&](sqlite3_stmt* row) { value = columnBytes(row); });
    return value;
}

void setInt(std::string_view key, int value)
{
    store().set(key, [=](sqlite3_stmt* statement) { sqlite3_bind_int(statement, 2, value); });
}

void setBool(std::string_view key, bool value) { setInt(key, value); }

void setFloat(std::string_view key, float value)
{
    store().set(key, [=](sqlite3_stmt* statement) { sqlite3_bind_double(statement, 2, double(value)); });
}

void setText(std::string_view key, std::string_view value)
{
    store().set(key, [=](sqlite3_stmt* statement) {
        sqlite3_bind_text(statement, 2, value.data() ? value.data() : "", int(value.size()), SQLITE_TRANSIENT);
    });
}

void remove(std::string_view key) { store().write("DELETE FROM Settings WHERE Key = ?1", key, nullptr); }

std::string getSecret(std::string_view key)
{
    std::string sealed;
    store().get(key, [&](sqlite3_stmt* row) { sealed = columnBytes(row); });
    Key secret;
    const std::lock_guard guard(store().lock);
    return !sealed.empty() && readKey(secret) ? decrypt(secret, key, std::move(sealed)) : std::string();
}

bool setSecret(std::string_view key, std::string_view value)
{
    const std::lock_guard guard(store().lock);
    store().open();
    Key secret;
    const std::string sealed = readKey(secret) ? encrypt(secret, key, value) : std::string();
    if (sealed.empty()) {
        store().isRefused = true;
        return false;
    }
    return store().set(key, [&](sqlite3_stmt* statement) {
        sqlite3_bind_blob(statement, 2, sealed.data(), int(sealed.size()), SQLITE_TRANSIENT);
    });
}

bool writeTogether(const std::function<void()>& writes)
{
    if (!store().writeTogether(writes))
        return false;
    flush();
    return true;
}

void flush()
{
    const std::lock_guard guard(store().lock);
    store().open();
    store().syncing.begin(store().openPath + "-wal");
}

std::string path()
{
    const std::string folder = files::writablePath();
    return folder.empty() ? std::string() : folder + std::string(kStoreName);
}

bool ownsFile(std::string_view name) { return name.starts_with(kStoreName) || name.starts_with(kKeyName); }

bool exists()
{
    const std::string place = path();
    return !place.empty() && files::exists(place);
}

} // namespace engine::settings
