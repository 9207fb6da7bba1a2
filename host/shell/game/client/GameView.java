package game.client;

/**
 * The surface that the game draws on. A phone's GL view calls these on its drawing thread, keeps its context while it is
 * paused, and makes its surface with the bits that the game names. On a desktop the window does all this.
 */
public final class GameView {
    private static boolean keyboardShown;

    private GameView() {}

    static native int[] nativeSurfaceBits();

    static native boolean nativeLaunch(int width, int height, String resourceFolder, String writableFolder);

    static native void nativeResize(int width, int height);

    static native int nativeFrame();

    static native void nativeTouch(int phase, int finger, int x, int y);

    static native void nativeKey(int code, boolean pressed);

    static native void nativeText(String text);

    static native void nativeTextKey(int key);

    static native void nativeKeyboardClosed();

    static native void nativePause();

    static native void nativeResume();

    public static void showBox(String text, String title) {
        JniGameLogic.show(title + ": " + text);
    }

    public static void showKeyboard(boolean shown) {
        keyboardShown = shown;
    }

    /** For tests. */
    public static boolean isKeyboardShown() {
        return keyboardShown;
    }
}
