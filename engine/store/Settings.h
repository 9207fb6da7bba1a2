#pragma once

#include <functional>
#include <string>
#include <string_view>

/// Small values that outlive the program, by key, from any thread. They lie in one file in the writable folder.
/// A value is read as whatever type is asked for: what was written as a number can be read as text. What a full disk
/// does not take holds until the program ends.
namespace engine::settings {

int getInt(std::string_view key, int fallback = 0);
bool getBool(std::string_view key, bool fallback = false);
float getFloat(std::string_view key, float fallback = 0);
std::string getText(std::string_view key, std::string_view fallback = {});

void setInt(std::string_view key, int value);
void setBool(std::string_view key, bool value);
void setFloat(std::string_view key, float value);
void setText(std::string_view key, std::string_view value);
void remove(std::string_view key);

/// For passwords: encrypted in the file, with a key that is kept outside of it. Empty when there is none.
std::string getSecret(std::string_view key);
bool setSecret(std::string_view key, std::string_view value);

/// The file keeps all that `writes` writes or, when a write fails or the program is killed in between, nothing of it:
/// then this answers false.
bool writeTogether(const std::function<void()>& writes);

/// What was written outlives the program, however that ends. Soon after this it outlives a phone that loses its power,
/// too; nobody waits for that.
void flush();

std::string path();
bool exists();
/// Whether a name inside the writable folder is that of the store, its journal or its key.
bool ownsFile(std::string_view name);

} // namespace engine::settings
