import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'ru.lyv.mobile',
  appName: 'Банк',
  webDir: process.env['PAGES'] ?? 'dist/production',
};

export default config;
