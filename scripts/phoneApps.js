const { withAndroidManifest } = require('expo/config-plugins');

/** Android tells an app about another one only if the app has named its links beforehand. */
module.exports = (config, { schemes }) =>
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
