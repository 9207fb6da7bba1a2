package game.client;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Arrays;

/** Records and plays voice clips: silence of the right length, in the format that the phones exchange. */
public final class JniRecorder {
    private static final byte[] HEADER = {'#', '!', 'A', 'M', 'R', '\n'};
    private static final int FRAME_MILLISECONDS = 20;
    private static final byte EMPTY_FRAME = 0x7c;

    private static Path folder;
    private static long started;
    private static Thread player;

    private JniRecorder() {}

    static native void nativeOnRecordFinish();

    static native void nativeOnAudioPlayStart();

    static native void nativeOnAudioPlayStop();

    static native void nativeOnAudioPlayComplete();

    public static void onInitRecorder(String writableFolder) {
        folder = Path.of(writableFolder);
    }

    public static void onStartRecord() {
        started = System.nanoTime();
    }

    public static void onStopRecord() {
        int frames = (int) ((System.nanoTime() - started) / 1_000_000 / FRAME_MILLISECONDS) + 1;
        byte[] clip = Arrays.copyOf(HEADER, HEADER.length + frames);
        Arrays.fill(clip, HEADER.length, clip.length, EMPTY_FRAME);
        new Thread(() -> {
            try {
                Files.write(folder.resolve("tmpVoiceRecordAmr.amr"), clip);
            } catch (IOException e) {
                JniGameLogic.show("cannot record: " + e);
            }
            nativeOnRecordFinish();
        }).start();
    }

    public static synchronized void onPlayRecord(String path) {
        onStopPlayRecord();
        player = new Thread(() -> {
            try {
                long frames = Files.size(Path.of(path)) - HEADER.length;
                nativeOnAudioPlayStart();
                Thread.sleep(Math.max(0, frames) * FRAME_MILLISECONDS);
                nativeOnAudioPlayComplete();
            } catch (InterruptedException e) {
                nativeOnAudioPlayStop();
            } catch (IOException e) {
                JniGameLogic.show("cannot play: " + e);
            }
        });
        player.setDaemon(true);
        player.start();
    }

    public static synchronized void onStopPlayRecord() {
        if (isPlayingSound()) {
            player.interrupt();
        }
    }

    public static boolean isPlayingSound() {
        return player != null && player.isAlive();
    }
}
