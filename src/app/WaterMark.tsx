import { StyleSheet, View } from 'react-native';
import { WaterMarkSheet } from '#/app/WaterMarkSheet';
import { useSession } from '#/services/session/session';

/** Shows the user's name faintly over every screen, so that a company can trace screenshots. */
export function WaterMark() {
  const { name, phone } = useSession(({ unionUser }) => unionUser);
  const isOn = useSession(({ basicData }) => basicData.enableWaterMark);
  if (!isOn) return null;
  return (
    <View style={styles.layer} aria-hidden>
      <WaterMarkSheet text={`${name ?? ''}${String(phone ?? '').slice(-4)}`} />
    </View>
  );
}

const styles = StyleSheet.create({ layer: { position: 'absolute', inset: 0, zIndex: 1000, pointerEvents: 'none' } });
