#pragma once

#include <initializer_list>
#include <string>
#include <variant>

/// Calls into the Java application shell that the game runs in. A class is named without its package.
/// Without a shell, or without the class or method in it: one log line, and an empty text, 0 or false.
namespace engine::shell {

using Argument = std::variant<std::string, int, bool>;
using Arguments = std::initializer_list<Argument>;

void call(const char* className, const char* method, Arguments arguments = {});
std::string callText(const char* className, const char* method, Arguments arguments = {});
int callInt(const char* className, const char* method, Arguments arguments = {});
bool callBool(const char* className, const char* method, Arguments arguments = {});

bool isPresent();

} // namespace engine::shell
