package game.client.wxapi;

/** Hears how a WeChat payment ended. */
public final class WXPayEntryActivity {
    private WXPayEntryActivity() {}

    private static native void nativeWechatPaySuccess();

    private static native void nativeWechatPayCancel();

    public static void paid() {
        nativeWechatPaySuccess();
    }

    public static void cancelled() {
        nativeWechatPayCancel();
    }
}
