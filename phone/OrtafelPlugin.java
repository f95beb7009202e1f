package app.ortafel;

import android.Manifest;
import android.app.Activity;
import android.content.ActivityNotFoundException;
import android.content.Context;
import android.content.Intent;
import android.database.Cursor;
import android.net.Uri;
import android.os.Bundle;
import android.os.CancellationSignal;
import android.os.ParcelFileDescriptor;
import android.print.PageRange;
import android.print.PrintAttributes;
import android.print.PrintDocumentAdapter;
import android.print.PrintDocumentInfo;
import android.print.PrintManager;
import android.provider.ContactsContract.CommonDataKinds.Phone;
import androidx.activity.result.ActivityResult;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.ActivityCallback;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import java.io.FileNotFoundException;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;

/**
 * What the application asks of Android itself; src/platform/ownPlugin.ts describes the methods. Whatever is thrown
 * here and not caught ends the application, or lets a page wait for ever. Most calls answer with an object, also with
 * an empty one: the page takes it apart.
 */
@CapacitorPlugin(
    name = "Ortafel",
    permissions = @Permission(alias = "phone", strings = { Manifest.permission.READ_PHONE_STATE })
)
public class OrtafelPlugin extends Plugin {

    @PluginMethod
    public void dosyaKaydet(PluginCall call) {
        Intent place = new Intent(Intent.ACTION_CREATE_DOCUMENT)
            .addCategory(Intent.CATEGORY_OPENABLE)
            .setType(call.getString("tur"))
            .putExtra(Intent.EXTRA_TITLE, call.getString("ad"));
        choose(call, place, "placeChosen");
    }

    /** Android may have ended the application meanwhile, so everything comes from the call. */
    @ActivityCallback
    private void placeChosen(PluginCall call, ActivityResult result) {
        Uri place = chosen(result);
        if (call == null) return;
        if (place == null) {
            call.resolve(new JSObject());
            return;
        }
        // A backup is large, and this thread draws.
        new Thread(() -> {
            // "w" alone leaves the end of a longer file that was there before.
            try (OutputStream target = getContext().getContentResolver().openOutputStream(place, "wt")) {
                copy(call.getString("kaynak"), target);
            } catch (Exception failure) {
                call.reject("The file could not be saved.", failure);
                return;
            }
            // The page deletes its own copy now.
            call.resolve(new JSObject().put("uri", place.toString()));
        }).start();
    }

    @PluginMethod
    public void numaraSec(PluginCall call) {
        choose(call, new Intent(Intent.ACTION_PICK).setType(Phone.CONTENT_TYPE), "numberChosen");
    }

    /** The chosen entry may be read without a permission for all contacts. */
    @ActivityCallback
    private void numberChosen(PluginCall call, ActivityResult result) {
        Uri entry = chosen(result);
        if (call == null) return;
        JSObject answer = new JSObject();
        if (entry != null) {
            String[] columns = { Phone.DISPLAY_NAME, Phone.NUMBER };
            try (Cursor row = getContext().getContentResolver().query(entry, columns, null, null, null)) {
                if (row != null && row.moveToFirst()) {
                    answer.put("ad", row.getString(0)).put("numara", row.getString(1));
                }
            } catch (Exception failure) {
                call.reject("The number could not be read.", failure);
                return;
            }
        }
        call.resolve(answer);
    }

    private void choose(PluginCall call, Intent intent, String callback) {
        try {
            startActivityForResult(call, intent, callback);
        } catch (ActivityNotFoundException failure) {
            call.reject("This phone has no application for it.", failure);
        }
    }

    private static Uri chosen(ActivityResult result) {
        boolean isChosen = result.getResultCode() == Activity.RESULT_OK && result.getData() != null;
        return isChosen ? result.getData().getData() : null;
    }

    private void copy(String source, OutputStream target) throws IOException {
        if (target == null) throw new FileNotFoundException("There is nothing to write to.");
        try (InputStream from = getContext().getContentResolver().openInputStream(Uri.parse(source))) {
            if (from == null) throw new FileNotFoundException(source);
            byte[] part = new byte[1 << 16];
            for (int length = from.read(part); length >= 0; length = from.read(part)) target.write(part, 0, length);
        }
    }

    @PluginMethod
    public void yazdir(PluginCall call) {
        String name = call.getString("ad");
        String source = call.getString("kaynak");
        getActivity().runOnUiThread(() -> {
            try {
                // Only an activity's own manager may open the dialog.
                PrintManager printers = getActivity().getSystemService(PrintManager.class);
                PrintAttributes paper = new PrintAttributes.Builder()
                    .setMediaSize(PrintAttributes.MediaSize.ISO_A4)
                    .build();
                if (printers == null || printers.print(name, new Document(name, source), paper) == null) {
                    call.reject("This phone can't print.");
                    return;
                }
                call.resolve();
            } catch (Exception failure) {
                call.reject("The print dialog could not be opened.", failure);
            }
        });
    }

    /** The file stays: it is asked for again whenever the person changes a setting in the dialog. */
    private class Document extends PrintDocumentAdapter {

        private final String name;
        private final String source;

        Document(String name, String source) {
            this.name = name;
            this.source = source;
        }

        @Override
        public void onLayout(
            PrintAttributes before,
            PrintAttributes now,
            CancellationSignal cancelled,
            LayoutResultCallback callback,
            Bundle extras
        ) {
            // The document is A4, whatever paper lies in the printer.
            callback.onLayoutFinished(new PrintDocumentInfo.Builder(name).build(), true);
        }

        @Override
        public void onWrite(
            PageRange[] pages,
            ParcelFileDescriptor target,
            CancellationSignal cancelled,
            WriteResultCallback callback
        ) {
            try (OutputStream to = new ParcelFileDescriptor.AutoCloseOutputStream(target)) {
                copy(source, to);
            } catch (Exception failure) {
                callback.onWriteFailed(failure.getMessage());
                return;
            }
            callback.onWriteFinished(new PageRange[] { PageRange.ALL_PAGES });
        }
    }

    /** The calls are heard also while the application doesn't run, so its settings lie where the receiver finds them. */
    @PluginMethod
    public void ayarla(PluginCall call) {
        CallReceiver.notes(getContext())
            .edit()
            .putBoolean("acik", call.getBoolean("acik", false))
            .putInt("bas", call.getInt("bas", 0))
            .putInt("bit", call.getInt("bit", 0))
            .apply();
        call.resolve();
    }

    /** The event below waits for the page by itself, so nothing is left to hand over. */
    @PluginMethod
    public void rota(PluginCall call) {
        call.resolve(new JSObject());
    }

    /** A tap on the question after a call, also one that started the application. */
    @Override
    protected void handleOnNewIntent(Intent intent) {
        if (intent == null || !CallReceiver.TAPPED.equals(intent.getAction())) return;
        // Android starts an ended application again with its old intent, also days later.
        if (!CallReceiver.notes(getContext()).getBoolean("soruldu", false)) return;
        CallReceiver.notes(getContext()).edit().remove("soruldu").apply();
        notifyListeners("rota", new JSObject().put("hedef", "hizli"), true);
    }
}
