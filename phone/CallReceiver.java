package app.ortafel;

import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.SharedPreferences;
import android.telephony.TelephonyManager;
import androidx.core.app.NotificationCompat;
import java.util.Calendar;

/**
 * Asks "Arayan müşteri miydi?" after somebody has called. Each step of a call may find a new process, so the last one
 * is kept on the phone.
 */
public class CallReceiver extends BroadcastReceiver {

    /** Tells a tap on the question from those on push messages. */
    static final String TAPPED = "app.ortafel.ARAMA";

    static final String NOTHING = "";
    static final String RINGS = "caliyor";
    static final String TALKS = "konusuyor";
    /** The person himself has dialled. */
    static final String CALLS = "ariyor";
    static final String TALKED = "bitti";

    static SharedPreferences notes(Context context) {
        return context.getSharedPreferences("arama", Context.MODE_PRIVATE);
    }

    @Override
    public void onReceive(Context context, Intent intent) {
        // Any application may call a receiver that the telephone's process can reach, but none may send this action.
        if (!TelephonyManager.ACTION_PHONE_STATE_CHANGED.equals(intent.getAction())) return;
        SharedPreferences notes = notes(context);
        String step = nextStep(notes.getString("adim", NOTHING), intent.getStringExtra(TelephonyManager.EXTRA_STATE));
        notes.edit().putString("adim", step).apply();

        Calendar now = Calendar.getInstance();
        int minute = now.get(Calendar.HOUR_OF_DAY) * 60 + now.get(Calendar.MINUTE);
        boolean isAsked = notes.getBoolean("acik", false) && isWithin(minute, notes.getInt("bas", 0), notes.getInt("bit", 0));
        if (TALKED.equals(step) && isAsked) ask(context);
    }

    /** TALKED comes once, after a call that somebody made to us and that was answered. */
    static String nextStep(String step, String state) {
        if (TelephonyManager.EXTRA_STATE_IDLE.equals(state)) return TALKS.equals(step) ? TALKED : NOTHING;
        // A second caller may ring in the middle, and each state may come twice.
        if (TALKS.equals(step) || CALLS.equals(step)) return step;
        if (TelephonyManager.EXTRA_STATE_RINGING.equals(state)) return RINGS;
        return RINGS.equals(step) ? TALKS : CALLS;
    }

    /** The end is outside. Where it lies before the start, the hours pass midnight. */
    static boolean isWithin(int minute, int start, int end) {
        return start <= end ? minute >= start && minute < end : minute >= start || minute < end;
    }

    private static void ask(Context context) {
        notes(context).edit().putBoolean("soruldu", true).apply();
        Intent tap = new Intent(context, MainActivity.class).setAction(TAPPED);
        PendingIntent opens = PendingIntent.getActivity(context, 0, tap, PendingIntent.FLAG_IMMUTABLE);
        NotificationCompat.Builder question = new NotificationCompat.Builder(context, "anlik")
            .setSmallIcon(R.drawable.ic_bildirim)
            .setContentTitle("Arayan müşteri miydi?")
            .setContentText("Kaydetmek için dokun.")
            .setAutoCancel(true)
            .setContentIntent(opens);
        NotificationManager notifications = context.getSystemService(NotificationManager.class);
        // The name keeps it apart from the numbers that the application gives its own.
        if (notifications != null) notifications.notify("arama", 0, question.build());
    }
}
