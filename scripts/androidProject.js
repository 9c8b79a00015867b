const { AndroidConfig, withAndroidManifest, withGradleProperties } = require('expo/config-plugins');

/** Adds the links of other apps, as Android only reports an app whose links are listed here. */
const naming = (config, schemes) =>
  withAndroidManifest(config, (android) => {
    const { manifest } = android.modResults;
    const links = schemes.map((scheme) => ({
      action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
      data: [{ $: { 'android:scheme': scheme } }],
    }));
    const [queries = {}, ...others] = manifest.queries ?? [];
    manifest.queries = [{ ...queries, intent: [...(queries.intent ?? []), ...links] }, ...others];
    return android;
  });

/** Keeps the app from being drawn anew when a barcode reader is connected that counts as a navigation device. */
const staying = (config) =>
  withAndroidManifest(config, (android) => {
    const { $: settings } = AndroidConfig.Manifest.getMainActivityOrThrow(android.modResults);
    const handled = settings['android:configChanges']?.split('|') ?? [];
    settings['android:configChanges'] = [...new Set([...handled, 'navigation'])].join('|');
    return android;
  });

/** Raises the limit of the storage, which is 6 MB by default and too small for unfinished documents. */
const storing = (config, megabytes) =>
  withGradleProperties(config, (android) => {
    const key = 'AsyncStorage_db_size_in_MB';
    const others = android.modResults.filter((entry) => entry.key !== key);
    android.modResults = [...others, { type: 'property', key, value: String(megabytes) }];
    return android;
  });

/** Adds settings of the Android project that Expo's configuration lacks. */
module.exports = (config, { schemes, storageMegabytes }) => storing(staying(naming(config, schemes)), storageMegabytes);
