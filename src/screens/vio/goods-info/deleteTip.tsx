import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

function DeleteTip({ onSilence }: { onSilence: () => void }) {
  const [isSilenced, setSilenced] = useState(false);
  const silence = () => {
    setSilenced(true);
    onSilence();
  };
  return (
    <View style={styles.tip}>
      <Text size="h3" color="grey">
        {$t({
          defaultMessage:
            '删除商品会导致商品主档信息被删除，若商品在商城商品库中存在会被同步删除，请确认是否需要删除？',
        })}
      </Text>
      <Pressable role="checkbox" aria-checked={isSilenced} onPress={silence} style={styles.silence}>
        <Check checked={isSilenced} />
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '不再提醒' })}
        </Text>
      </Pressable>
    </View>
  );
}

/** Explains a deletion and asks first, unless the user has ticked "不再提醒" since the screen was opened. */
export function useDeleteTip(): () => Promise<boolean> {
  const isHidden = useRef(false);
  return () =>
    new Promise((resolve) => {
      if (isHidden.current) return resolve(true);
      let silences = false;
      const tip = <DeleteTip onSilence={() => (silences = true)} />;
      const remove = () => {
        isHidden.current = silences;
        resolve(true);
      };
      Modal.alert(
        $t({ defaultMessage: '删除商品' }),
        tip,
        [
          { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(false) },
          { text: $t({ defaultMessage: '确定' }), onPress: remove },
        ],
        'warning',
        { maskClosable: false, onClose: () => resolve(false) },
      );
    });
}

const styles = StyleSheet.create({
  tip: { gap: whitespace },
  silence: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: whitespace },
});
