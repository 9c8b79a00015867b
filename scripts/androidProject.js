const { withAndroidManifest, withGradleProperties } = require('expo/config-plugins');

/** Android tells an app about another one only if the app has named its links beforehand. */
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

/** Unfinished documents lie in a storage that would end at 6 MB. */
const storing = (config, megabytes) =>
  withGradleProperties(config, (android) => {
    const key = 'AsyncStorage_db_size_in_MB';
    const others = android.modResults.filter((entry) => entry.key !== key);
    android.modResults = [...others, { type: 'property', key, value: String(megabytes) }];
    return android;
  });

/** What the project of the Android app needs beyond the settings of Expo. */
module.exports = (config, { schemes, storageMegabytes }) => storing(naming(config, schemes), storageMegabytes);
