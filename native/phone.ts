/** What the application asks of the phone's system. `npm run android` writes it into the native project. */
export const phone = {
  permissions: {
    'android.permission.INTERNET': 'every call to the bank',
    'android.permission.READ_CONTACTS': 'choosing whom to send money to from the address book',
    'android.permission.WRITE_CONTACTS': 'never used: the plugin asks for both or gets neither',
    'android.permission.CAMERA': 'reading payment codes',
    'android.permission.VIBRATE': 'telling that a code has been read',
    'android.permission.POST_NOTIFICATIONS': 'push messages; without it the client is never asked',
  },

  /** Asked for up to this level of the system only; later ones grant it to everybody. */
  permissionsUpToLevel: {
    level: 32,
    permissions: {
      'android.permission.WRITE_EXTERNAL_STORAGE': 'saving documents among the downloads',
      'android.permission.READ_EXTERNAL_STORAGE': 'the plugin asks for both',
    },
  },

  /** Left out of a build for the platform's store, which alone may install packages there. */
  permissionsOutsideStore: {
    'android.permission.REQUEST_INSTALL_PACKAGES': 'updates that the client has downloaded',
  },

  /** Links that open the application: those by which other banks and shops ask for a payment. */
  opensLinks: ['bank100000000901'],

  /** Links whose applications it must be able to find: stores that offer an update. */
  looksForLinks: ['market'],

  /** Applications that it may ask about by name: every store that the bank's update settings list. */
  looksForPackages: ['com.android.vending'],
};
