/** On an iPhone there is no classic Bluetooth for printers, and no printer inside: its build leaves out what serves them. */
const onlyAndroid = { platforms: { ios: null } };

module.exports = {
  dependencies: {
    'react-native-bluetooth-classic': onlyAndroid,
    '@mitsuharu/react-native-sunmi-printer-library': onlyAndroid,
  },
};
