import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Footer } from '#/components/page/Footer';
import { $t } from '#/services/text/intl';

/** The foot of a list that is part of a product: adds a line, or hands all of them back. */
export const AddFooter = ({ onAdd, onConfirm }: { onAdd: () => void; onConfirm: () => void }) => (
  <Footer>
    <ButtonGroup
      actions={[
        { text: $t({ defaultMessage: '添加' }), type: 'primary', onPress: onAdd },
        { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: onConfirm },
      ]}
    />
  </Footer>
);
