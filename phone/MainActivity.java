package app.ortafel;

import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        // Afterwards is too late, and nothing would complain: files were shared instead of saved.
        registerPlugin(OrtafelPlugin.class);
        super.onCreate(savedInstanceState);
    }
}
