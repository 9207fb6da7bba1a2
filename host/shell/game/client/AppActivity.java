package game.client;

import java.nio.charset.StandardCharsets;
import java.util.UUID;

/** The desktop's stand-in for the phone's main activity: it loads the game and knows its version and the device. */
public final class AppActivity {
    static {
        System.load(System.getProperty("game.library"));
    }

    private AppActivity() {}

    static native void nativeVerifyRealName(int age, int verified);

    public static String getVersionName() {
        return System.getProperty("game.versionName", "1.0.0");
    }

    public static int getVersionCode() {
        return Integer.getInteger("game.versionCode", 100);
    }

    /** The same at every start, another one for another user. */
    public static String getDeviceID() {
        String user = System.getProperty("user.name") + System.getProperty("user.home");
        return UUID.nameUUIDFromBytes(user.getBytes(StandardCharsets.UTF_8)).toString();
    }

    public static String getIDFA() {
        return getDeviceID();
    }

    public static void buglyReport(String title, String text) {
        JniGameLogic.show("error report: " + title + ": " + text);
    }

    public static void buglyCrash() {
        JniGameLogic.show("crash reports are tested on a phone only");
    }
}
