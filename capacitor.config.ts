import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'ru.lyv.mobile',
  appName: 'Банк',
  webDir: process.env['PAGES'] ?? 'dist/production',
  plugins: {
    // Else a message that arrives while the application is open is neither shown nor unread.
    PushNotifications: { presentationOptions: ['badge', 'banner', 'list'] },
  },
};

export default config;
