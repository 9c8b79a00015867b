import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { ScanLine } from '#/devices/camera/ScanLine';
import { detectedCodeOf, symbologies } from '#/devices/camera/symbologies';
import { useIsForeground } from '#/devices/camera/useIsForeground';
import { Viewfinder } from '#/devices/camera/Viewfinder';
import { $t } from '#/services/text/intl';

interface Props {
  readsQR: boolean;
  /** Receives every code that the camera sees, again and again while it is visible. */
  onCode: (code: string) => void;
  onClose: () => void;
  /** Shown above the picture. */
  children?: ReactNode;
}

/** A whole screen that scans barcodes. */
export function CodeCamera({ readsQR, onCode, onClose, children }: Props) {
  const isForeground = useIsForeground();
  return (
    <View style={styles.screen}>
      <Viewfinder
        isActive={isForeground}
        symbologies={symbologies(readsQR)}
        onDetect={(detected) => detected.text && onCode(detectedCodeOf(detected))}
        onRefused={() => Modal.error($t({ defaultMessage: '请开启相机权限' }))}
      />
      <View style={styles.line}>
        <ScanLine />
      </View>
      {children}
      <PressArea aria-label={$t({ defaultMessage: '关闭' })} onPress={onClose} style={styles.close}>
        <Icon name="close-square" size={scaleFont(60)} color="#fff" />
      </PressArea>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  line: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  close: { position: 'absolute', top: scaleSize(100), left: scaleSize(30) },
});
