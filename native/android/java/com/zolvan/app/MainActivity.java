package com.zolvan.app;

import android.os.Bundle;
import android.webkit.WebSettings;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        // Before Android 15 an app lies under the system's bars only where it says so.
        EdgeToEdge.enable(this);
        // Missing on phones without any web view.
        if (bridge != null) {
            // With larger letters, pages would lose words and buttons.
            WebSettings settings = bridge.getWebView().getSettings();
            settings.setTextZoom(Math.min(settings.getTextZoom(), 130));
        }
    }
}
