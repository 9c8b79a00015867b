import { Platform, StyleSheet, Switch, type SwitchProps } from 'react-native';
import { primary_color } from '#/components/theme/themeTokens';

const OFF = '#bbb';
/** React Native for browsers takes the thumb's colour of a switched-on switch from `activeThumbColor`. */
const thumb = Platform.select<Partial<SwitchProps>>({
  android: { thumbColor: '#fff' },
  web: { thumbColor: '#fff', activeThumbColor: '#fff' } as Partial<SwitchProps>,
});

export const SwitchBtn = ({ style, ...rest }: SwitchProps) => (
  <Switch
    trackColor={{ true: primary_color, false: OFF }}
    ios_backgroundColor={rest.value ? primary_color : OFF}
    {...thumb}
    {...rest}
    style={[styles.start, style]}
  />
);

const styles = StyleSheet.create({ start: { alignSelf: 'flex-start' } });
