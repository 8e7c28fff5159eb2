import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'ru.lyv.mobile',
  appName: 'Банк',
  webDir: process.env['PAGES'] ?? 'dist/production',
  plugins: {
    // Else a message that arrives while the application is open is neither shown nor unread.
    PushNotifications: { presentationOptions: ['badge', 'banner', 'list'] },
    // What the application asks for at its start. An iPhone falls back to these values whenever
    // something that filled the screen has closed, such as a web page.
    StatusBar: { overlaysWebView: false, backgroundColor: '#333E48', style: 'DARK' },
  },
};

export default config;
