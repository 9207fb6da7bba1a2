package game.client;

import game.client.wxapi.WXPayEntryActivity;
import java.io.IOException;
import java.util.concurrent.TimeUnit;

/** Dialogs, links and payments. What a phone would show stands in the terminal. */
public final class JniGameLogic {
    private static String lastShown = "";

    private JniGameLogic() {}

    static void show(String text) {
        lastShown = text;
        System.out.println("[shell] " + text);
    }

    /** For tests: what a person saw last. */
    public static String getLastShown() {
        return lastShown;
    }

    public static String GetOaid() {
        return AppActivity.getDeviceID();
    }

    public static void onUpdateAppDialog(String text) {
        show("a newer version is there: " + text);
        showBox(text, "A newer version");
    }

    public static void showQQGrop(String group, String key) {
        show("community group " + group);
        showBox("The players meet in the group " + group, "Community");
    }

    public static void openUrl(String address) {
        show("open " + address);
        if (!opensInBrowser(address)) {
            showBox("No browser opens here. The address is\n" + address, "Link");
        }
    }

    private static boolean opensInBrowser(String address) {
        if (!address.startsWith("https://") && !address.startsWith("http://")) {
            return false;
        }
        try {
            Process opener = new ProcessBuilder("xdg-open", address).start();
            return !opener.waitFor(1, TimeUnit.SECONDS) || opener.exitValue() == 0; // without a browser it fails at once
        } catch (IOException | InterruptedException e) {
            return false;
        }
    }

    /** Over the game. */
    private static native void showBox(String text, String title);

    public static void exitGame() {
        show("goodbye");
        Runtime.getRuntime().halt(0);
    }

    /** The outside services answer at once, each on a thread of its own, as they do on a phone. */
    public static void registerThirdPartySdk() {
        new Thread(() -> GeTuiService.nativeOnReceveiveGettuiClientId(AppActivity.getDeviceID())).start();
        new Thread(() -> AppActivity.nativeVerifyRealName(Integer.getInteger("game.playerAge", 30), 1)).start();
    }

    public static void initQuickSdk() {}

    public static void quickSdkLoginSuccess() {}

    /** Every payment succeeds. */
    public static void onPayWechat(String a, String b, String c, String d, String e, String f) {
        show("paid by WeChat");
        new Thread(WXPayEntryActivity::paid).start();
    }

    public static void douyin_register(String text) {}

    public static void douyin_signin(String text, int number) {}
}
