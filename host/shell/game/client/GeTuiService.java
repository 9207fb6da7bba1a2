package game.client;

/** The push service. */
final class GeTuiService {
    private GeTuiService() {}

    static native void nativeOnReceveiveGettuiClientId(String clientId);
}
