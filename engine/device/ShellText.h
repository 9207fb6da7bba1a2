#pragma once

#include <jni.h>
#include <string>

namespace engine::shell {

/// A `String` of the shell as UTF-8: for the native methods that it calls.
std::string textOf(JNIEnv* java, jobject text);

} // namespace engine::shell
