/*
 * Runs a Java machine inside the game's own process, so that engine::shell finds Java classes to
 * talk to. startShell loads the machine's library at run time, passes it the paths of the classes
 * and of the game's library, starts it, and then hands Java a native method for message boxes.
 * Without HAVE_JNI and JVM_LIBRARY at build time, both public functions answer false.
 */
#include "host/Shell.h"

#include "engine/base/Log.h"
#include "engine/device/MessageBox.h"
#include "engine/device/Shell.h"

#if defined(HAVE_JNI) && defined(JVM_LIBRARY)

#include "engine/device/ShellText.h"

#include <clocale>
#include <dlfcn.h>
#include <filesystem>
#include <jni.h>
#include <langinfo.h>
#include <unistd.h>

// Finds the file by the address of a function that lies in it, so the path need not be configured.
// A relative name is completed with the working directory of this moment.
static std::string gameLibrary()
{
    Dl_info info {};
    dladdr(reinterpret_cast<void*>(&engine::shell::isPresent), &info);
    return std::filesystem::absolute(info.dli_fname).string();
}

bool hasJava() { return access(JVM_LIBRARY, R_OK) == 0; }

static void JNICALL showBox(JNIEnv* java, jclass, jstring text, jstring title)
{
    engine::showNativeBox(engine::shell::textOf(java, text), engine::shell::textOf(java, title));
}

/// What the shell asks of the host itself.
static bool registerBox(JNIEnv* java)
{
    // JNINativeMethod holds plain char pointers, hence the writable arrays. The signature, two
    // strings in and nothing out, must agree with showBox.
    char name[] = "showBox", signature[] = "(Ljava/lang/String;Ljava/lang/String;)V";
    const JNINativeMethod method { name, signature, reinterpret_cast<void*>(&showBox) };
    const jclass logic = java->FindClass("game/client/JniGameLogic");
    return logic && java->RegisterNatives(logic, &method, 1) == JNI_OK;
}

bool startShell()
{
    // A process holds one Java machine at a time, so a repeated call must not create another.
    if (engine::shell::isPresent())
        return true;
    void* library = dlopen(JVM_LIBRARY, RTLD_NOW | RTLD_GLOBAL);
    const auto create
        = library ? reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM")) : nullptr;
    if (!create) {
        engine::log("shell: no Java here: %s", dlerror());
        return false;
    }
    std::error_code error;
    const auto folder = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
    std::string classes = "-Djava.class.path=" + (folder / "shell_classes").string();
    std::string game = "-Dgame.library=" + gameLibrary();
    char small[] = "-Xmx64m";
    char simple[] = "-XX:+UseSerialGC";
    char quiet[] = "-Xrs"; // leaves the signals to the game
    char noReport[] = "-XX:ErrorFile=/dev/null"; // a crash of the game leaves no file behind
    JavaVMOption options[] = { { classes.data(), nullptr }, { game.data(), nullptr }, { small, nullptr },
        { simple, nullptr }, { quiet, nullptr }, { noReport, nullptr } };
    // With JNI_FALSE an option that the machine doesn't know makes the start fail.
    JavaVMInitArgs arguments { JNI_VERSION_1_6, jint(std::size(options)), options, JNI_FALSE };
    std::setlocale(LC_CTYPE, "");
    if (std::string_view(nl_langinfo(CODESET)) != "UTF-8") // as where no language is set
        setenv("LC_ALL", "C.UTF-8", 1); // or Java finds no classes in a folder with an umlaut
    JavaVM* machine = nullptr;
    void* environment = nullptr;
    if (create(&machine, &environment, &arguments) != JNI_OK) {
        engine::log("shell: the Java machine does not start");
        return false;
    }
    std::setlocale(LC_ALL, "C"); // Java has set the user's, in which "0.7" may be no number
    auto* java = static_cast<JNIEnv*>(environment);
    // The class is looked up first, since isPresent was false on entry and is now asked again. A
    // failed lookup leaves a Java exception pending, which ExceptionDescribe prints and clears.
    if (!java->FindClass("game/client/AppActivity") || !engine::shell::isPresent() || !registerBox(java)) {
        java->ExceptionDescribe();
        return false;
    }
    return true;
}

#else

bool hasJava() { return false; }

bool startShell()
{
    engine::log("shell: built without Java");
    return false;
}

#endif
