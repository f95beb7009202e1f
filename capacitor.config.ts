/** How the phone application is packed: `npm run android`. */
export default {
  appId: 'app.ortafel',
  appName: 'Ortafel',
  webDir: 'build/phone/app',
  backgroundColor: '#0E0F12',
  zoomEnabled: false,
  plugins: {
    LocalNotifications: { smallIcon: 'ic_bildirim' },
    SystemBars: { style: 'DARK' },
  },
};
