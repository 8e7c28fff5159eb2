import { phone } from '../../native/phone.ts';

const action = '<action android:name="android.intent.action.VIEW" />';

const query = (scheme: string) => `        <intent>
            ${action}
            <data android:scheme="${scheme}" />
        </intent>`;

const filter = (scheme: string) => `            <intent-filter>
                ${action}
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${scheme}" />
            </intent-filter>`;

/** The native project's manifest: the shell's own entries with what `native/phone.ts` asks for. */
export function androidManifest(forStore: boolean): string {
  const permissions = Object.keys({
    ...phone.permissions,
    ...(forStore ? {} : phone.permissionsOutsideStore),
  });
  const { level, permissions: onOlderPhones } = phone.permissionsUpToLevel;
  return `<?xml version="1.0" encoding="utf-8"?>
<!-- Written by "npm run android" from native/phone.ts: changes made here are lost. -->
<manifest xmlns:android="http://schemas.android.com/apk/res/android">

${permissions.map((name) => `    <uses-permission android:name="${name}" />`).join('\n')}
${Object.keys(onOlderPhones)
  .map((name) => `    <uses-permission android:name="${name}" android:maxSdkVersion="${level}" />`)
  .join('\n')}

    <queries>
${phone.looksForPackages.map((name) => `        <package android:name="${name}" />`).join('\n')}
${phone.looksForLinks.map(query).join('\n')}
    </queries>

    <!-- Nothing of a client may reach another phone, by a backup or a move to a new one. -->
    <application
        android:allowBackup="false"
        android:dataExtractionRules="@xml/data_extraction_rules"
        android:icon="@mipmap/ic_launcher"
        android:label="@string/app_name"
        android:requestLegacyExternalStorage="true"
        android:roundIcon="@mipmap/ic_launcher_round"
        android:supportsRtl="true"
        android:theme="@style/AppTheme">

        <activity
            android:name=".MainActivity"
            android:configChanges="orientation|keyboardHidden|keyboard|screenSize|locale|smallestScreenSize|screenLayout|uiMode|navigation|density"
            android:exported="true"
            android:label="@string/title_activity_main"
            android:launchMode="singleTask"
            android:theme="@style/AppTheme.NoActionBarLaunch">

            <intent-filter>
                <action android:name="android.intent.action.MAIN" />
                <category android:name="android.intent.category.LAUNCHER" />
            </intent-filter>

${phone.opensLinks.map(filter).join('\n')}
        </activity>

        <provider
            android:name="androidx.core.content.FileProvider"
            android:authorities="\${applicationId}.fileprovider"
            android:exported="false"
            android:grantUriPermissions="true">
            <meta-data
                android:name="android.support.FILE_PROVIDER_PATHS"
                android:resource="@xml/file_paths" />
        </provider>
    </application>
</manifest>
`;
}
