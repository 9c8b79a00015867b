import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Footer } from '#/components/page/Footer';
import { $t } from '#/services/text/intl';

interface Props {
  onAdd: () => void;
  onConfirm: () => void;
  /** What adds a line; "添加" unless given. */
  children?: string;
}

/** The foot of a list that is part of a product: adds a line, or hands all of them back. */
export const AddFooter = ({ onAdd, onConfirm, children = $t({ defaultMessage: '添加' }) }: Props) => (
  <Footer>
    <ButtonGroup
      actions={[
        { text: children, type: 'primary', onPress: onAdd },
        { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: onConfirm },
      ]}
    />
  </Footer>
);
