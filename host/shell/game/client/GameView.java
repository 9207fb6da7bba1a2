package game.client;

/**
 * The surface that the game draws on. A phone's GL view calls these on its drawing thread, and makes its surface with the
 * bits that the game names. On a desktop the window does all this.
 */
public final class GameView {
    private static String keyboard;
    private static boolean screenKeptOn;

    private GameView() {}

    static native int[] nativeSurfaceBits();

    /** The app comes as the path of its own file, or of a folder with what would lie in its assets. */
    static native boolean nativeLaunch(int width, int height, String installedApp, String writableFolder);

    /** With each GL context, the first one too: what the one before held is gone, and the game makes it anew. */
    static native void nativeNewContext();

    static native void nativeResize(int width, int height);

    static native int nativeFrame();

    /** A phone's sound thread plays what it gets here. */
    static native void nativeSound(float[] samples);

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

    /**
     * 0 none, 1 for texts, 2 for numbers, 3 for mail addresses, 4 for passwords: those it must not learn. A done key
     * stands in place of the return key, and puts the keyboard away: nativeKeyboardClosed.
     */
    public static void showKeyboard(int wanted, boolean capitalPerSentence, boolean doneKey) {
        keyboard = wanted + (capitalPerSentence ? " capitals" : "") + (doneKey ? " done" : "");
    }

    public static void keepScreenOn(boolean on) {
        screenKeptOn = on;
    }

    // For tests

    /** What was wanted last, such as "1 capitals done". */
    public static String getKeyboard() {
        return keyboard;
    }

    public static boolean isScreenKeptOn() {
        return screenKeptOn;
    }

    /** Whether a sound is heard within the next second. */
    public static boolean isSoundHeard() {
        float[] samples = new float[2 * 44100];
        nativeSound(samples);
        for (float sample : samples) {
            if (sample != 0) {
                return true;
            }
        }
        return false;
    }
}
