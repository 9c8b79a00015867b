import { Platform, StyleSheet, Switch, type SwitchProps } from 'react-native';
import { primary_color } from '#/components/theme/themeTokens';

const OFF = '#bbb';
/** A browser colours the thumb of a switch that is on by a property of its own. */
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
