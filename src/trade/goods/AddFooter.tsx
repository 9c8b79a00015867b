import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Footer } from '#/components/page/Footer';
import { $t } from '#/services/text/intl';

interface Props {
  onAdd: () => void;
  onConfirm: () => void;
  /** The text of the button that adds a line. Default: "添加". */
  children?: string;
}

/** The footer of a list that is part of a product, with buttons to add a line and to return all lines. */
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
