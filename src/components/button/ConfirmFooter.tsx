import { Button } from '#/components/button/Button';
import { Card } from '#/components/page/Card';
import { Footer } from '#/components/page/Footer';
import { $t } from '#/services/text/intl';

interface Props {
  onPress: () => void;
  disabled?: boolean;
  /** "确定" unless given. */
  children?: string;
}

/** One large button at the foot of a screen. */
export const ConfirmFooter = ({ onPress, disabled, children = $t({ defaultMessage: '确定' }) }: Props) => (
  <Footer>
    <Card>
      <Button type="primary" disabled={disabled} onPress={onPress}>
        {children}
      </Button>
    </Card>
  </Footer>
);
