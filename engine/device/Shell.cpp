/*
 * Calls static Java methods through JNI; built without `HAVE_JNI`, it logs each call and answers
 * an empty value. `JNI_OnLoad` has to run first, as it stores the machine and the class loader
 * that the calls use from then on. Each public call hands its result type and the matching JNI
 * function to `callStatic`, which gets the thread's environment, builds the signature, looks up
 * class and method and makes the call. It also clears a Java exception, so that none stays pending
 * for the next JNI call.
 */
#include "engine/device/Shell.h"

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

#include <vector>

#ifdef HAVE_JNI
#include "engine/device/ShellText.h"

namespace engine::shell {

namespace {

    constexpr const char* kPackage = "game/client/";

    JavaVM* machine = nullptr;
    jobject classLoader = nullptr; // the application's: a thread of our own would only find the system's classes

    /// Ends a thread's connection to the machine together with the thread.
    struct Attachment {
        bool ours = false;
        ~Attachment()
        {
            if (ours)
                machine->DetachCurrentThread();
        }
    };

    JNIEnv* environment()
    {
        if (!machine)
            return nullptr;
        void* found = nullptr;
        if (machine->GetEnv(&found, JNI_VERSION_1_6) == JNI_OK)
            return static_cast<JNIEnv*>(found);
        // Made once per thread, when it first calls from outside Java; later calls find the
        // environment above. The destructor runs as the thread ends, since JNI demands that an
        // attached thread detaches before that.
        thread_local Attachment attachment;
        attachment.ours = machine->AttachCurrentThread(&found, nullptr) == JNI_OK;
        return attachment.ours ? static_cast<JNIEnv*>(found) : nullptr;
    }

    jstring newText(JNIEnv* java, std::string_view text)
    {
        // JNI's own UTF-8 functions expect a modified form of it, so the text goes over as UTF-16
        // units.
        std::u16string units;
        utf8ToUtf16(text, units);
        return java->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
    }

    jclass findClass(JNIEnv* java, const char* name)
    {
        std::string path = std::string(kPackage) + name;
        if (!classLoader)
            return java->FindClass(path.c_str());
        // `loadClass` wants dots where `FindClass` wants slashes: `game/client/AppActivity`
        // becomes `game.client.AppActivity`.
        for (char& letter : path)
            letter = letter == '/' ? '.' : letter;
        const jmethodID load = java->GetMethodID(
            java->GetObjectClass(classLoader), "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
        return static_cast<jclass>(java->CallObjectMethod(classLoader, load, newText(java, path)));
    }

    /// The type letters of the arguments, and their values for the machine.
    std::string prepare(JNIEnv* java, Arguments arguments, std::vector<jvalue>& values)
    {
        // A text, a number and a truth value give `Ljava/lang/String;IZ`, and three entries in
        // `values` in the same order.
        std::string types;
        for (const Argument& argument : arguments) {
            jvalue value {};
            if (const auto* text = std::get_if<std::string>(&argument)) {
                value.l = newText(java, *text);
                types += "Ljava/lang/String;";
            } else if (const int* number = std::get_if<int>(&argument)) {
                value.i = *number;
                types += 'I';
            } else {
                value.z = std::get<bool>(argument);
                types += 'Z';
            }
            values.push_back(value);
        }
        return types;
    }

    /// One static call. `invoke` makes it with the right result type.
    template <class Result, class Invoke>
    Result callStatic(const char* className, const char* method, Arguments arguments, const char* type, Invoke invoke)
    {
        JNIEnv* java = environment();
        // The frame collects the local references made below, and `PopLocalFrame` frees them
        // together; a native thread that doesn't return to Java would pile them up. Each argument
        // may need one, and 16 are room for the rest.
        if (!java || java->PushLocalFrame(jint(arguments.size()) + 16) != JNI_OK) {
            log("shell: no Java machine for %s.%s", className, method);
            return {};
        }
        std::vector<jvalue> values;
        // Java finds a method by its exact signature, result type included, such as
        // `(Ljava/lang/String;IZ)V`. `prepare` also fills `values`, so this comes before the call
        // that reads them.
        const std::string signature = '(' + prepare(java, arguments, values) + ')' + type;
        const jclass target = findClass(java, className);
        // A missing class or method gives null and leaves a Java exception pending, which the
        // check below clears and logs as missing.
        const jmethodID id = target ? java->GetStaticMethodID(target, method, signature.c_str()) : nullptr;
        Result result {};
        if (id)
            result = invoke(java, target, id, values.data());
        if (java->ExceptionCheck()) {
            java->ExceptionClear();
            log("shell: %s%s.%s%s %s", kPackage, className, method, signature.c_str(), id ? "failed" : "is missing");
            result = {};
        }
        java->PopLocalFrame(nullptr);
        return result;
    }

} // namespace

void call(const char* className, const char* method, Arguments arguments)
{
    // `callStatic` needs a result type that it can create and assign, which `void` is not, so this
    // answers a `bool` that is dropped.
    callStatic<bool>(className, method, arguments, "V", [](JNIEnv* java, jclass target, jmethodID id, jvalue* values) {
        java->CallStaticVoidMethodA(target, id, values);
        return true;
    });
}

std::string callText(const char* className, const char* method, Arguments arguments)
{
    return callStatic<std::string>(className, method, arguments, "Ljava/lang/String;",
        [](JNIEnv* java, jclass target, jmethodID id, jvalue* values) {
            const jobject text = java->CallStaticObjectMethodA(target, id, values);
            // With an exception pending, `textOf` may not call into JNI, so it is skipped, and
            // `callStatic` logs the failure.
            return java->ExceptionCheck() ? std::string() : textOf(java, text);
        });
}

int callInt(const char* className, const char* method, Arguments arguments)
{
    return callStatic<int>(
        className, method, arguments, "I", [](JNIEnv* java, jclass target, jmethodID id, jvalue* values) {
            return java->CallStaticIntMethodA(target, id, values);
        });
}

bool callBool(const char* className, const char* method, Arguments arguments)
{
    return callStatic<bool>(
        className, method, arguments, "Z", [](JNIEnv* java, jclass target, jmethodID id, jvalue* values) {
            return java->CallStaticBooleanMethodA(target, id, values) == JNI_TRUE;
        });
}

bool isPresent() { return machine; }

std::string textOf(JNIEnv* java, jobject text)
{
    if (!text)
        return {};
    const auto object = static_cast<jstring>(text);
    // The length counts UTF-16 units, not letters. `GetStringRegion` copies them, so there is
    // nothing to release.
    std::u16string units(size_t(java->GetStringLength(object)), u'\0');
    java->GetStringRegion(object, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
    std::string result;
    utf16ToUtf8(units, result);
    return result;
}

} // namespace engine::shell

/// The shell has loaded this library.
extern "C" JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*)
{
    using namespace engine::shell;
    machine = vm;
    void* found = nullptr;
    if (vm->GetEnv(&found, JNI_VERSION_1_6) != JNI_OK)
        return JNI_ERR;
    auto* java = static_cast<JNIEnv*>(found);
    // While the library is being loaded, `FindClass` searches with the loader of the class that
    // loads it. That is the moment to get hold of the application's loader.
    if (const jclass activity = java->FindClass((std::string(kPackage) + "AppActivity").c_str())) {
        const jmethodID loader
            = java->GetMethodID(java->GetObjectClass(activity), "getClassLoader", "()Ljava/lang/ClassLoader;");
        // The local reference ends with this function, so a global one is kept for later calls.
        classLoader = java->NewGlobalRef(java->CallObjectMethod(activity, loader));
    }
    // No exception may be pending on the way back to Java. Without the class, `classLoader` stays
    // null and `findClass` uses `FindClass` instead.
    java->ExceptionClear();
    return JNI_VERSION_1_6;
}

#else

namespace engine::shell {

static void report(const char* className, const char* method)
{
    log("shell: built without Java: %s.%s", className, method);
}
void call(const char* className, const char* method, Arguments) { report(className, method); }
std::string callText(const char* className, const char* method, Arguments) { return report(className, method), ""; }
int callInt(const char* className, const char* method, Arguments) { return report(className, method), 0; }
bool callBool(const char* className, const char* method, Arguments) { return report(className, method), false; }
bool isPresent() { return false; }

} // namespace engine::shell

#endif
