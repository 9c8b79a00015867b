import { StyleSheet, View } from 'react-native';
import { ModalView } from '#/components/overlay/ModalView';
import { useAppWindow } from '#/components/theme/appWindow';
import { RichTextView } from '#/components/web/RichTextView';
import { $t } from '#/services/text/intl';

interface Props {
  /** HTML from the fund server. */
  html: string;
  visible: boolean;
  onClose: () => void;
}

/** Shows how to transfer money to an account. */
export function RechargeInfo({ html, visible, onClose }: Props) {
  const { width, height } = useAppWindow();
  return (
    <ModalView
      role="dialog"
      aria-label={$t({ defaultMessage: '充值说明' })}
      visible={visible}
      onClose={onClose}
      style={styles.layer}
    >
      <View style={{ width: width * 0.9, height: height * 0.9 }}>
        <RichTextView html={html} />
      </View>
    </ModalView>
  );
}

const styles = StyleSheet.create({ layer: { alignItems: 'center', justifyContent: 'center' } });
