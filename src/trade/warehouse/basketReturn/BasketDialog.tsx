import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { ListItem } from '#/components/list/ListItem';
import { edit, Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';
import { type EnteredBaskets, objectionTo, type ReturnRules } from '#/trade/warehouse/basketReturn/basketReturn';

interface Props {
  baskets: EnteredBaskets;
  rules: ReturnRules;
  onConfirm: (baskets: EnteredBaskets) => void;
  onClosed: () => void;
}

/** Asks how many baskets of one kind are returned and how many are lost. */
export function BasketDialog({ baskets, rules, onConfirm, onClosed }: Props) {
  const [copy, setCopy] = useState({
    ...baskets,
    returnQty: baskets.returnQty ?? 0,
    lossQty: baskets.lossQty ?? 0,
  });
  const isAllowed = () => {
    const objection = objectionTo(copy, rules);
    if (objection) Toast.info(objection);
    return !objection;
  };
  return (
    <Modal
      avatar={edit}
      title={baskets.containerName || '-'}
      maskClosable={false}
      onAnimationEnd={(isOpen) => isOpen || onClosed()}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        { text: $t({ defaultMessage: '确定' }), beforeClose: isAllowed, onPress: () => onConfirm(copy) },
      ]}
      content={
        <View style={styles.rows}>
          <ListItem title={$t({ defaultMessage: '在库数量' })} extra={baskets.qty ?? '-'} />
          <NumberInputItem
            title={$t({ defaultMessage: '还筐数量' })}
            autoFocus
            selectTextOnFocus
            value={copy.returnQty}
            onChangeText={(returnQty: number) => setCopy({ ...copy, returnQty })}
          />
          <NumberInputItem
            title={$t({ defaultMessage: '报损数量' })}
            selectTextOnFocus
            value={copy.lossQty}
            onChangeText={(lossQty: number) => setCopy({ ...copy, lossQty })}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ rows: { alignSelf: 'stretch' } });
