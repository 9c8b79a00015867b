import { Text } from '#/components/text/Text';
import { quantityIn } from '#/services/documents/quantityText';

/** The entered quantity with its unit, beside a stepper that only shows the number. */
export const EnteredQuantity = ({ quantity, unit }: { quantity: number; unit: string | undefined }) => (
  <Text size="sm" color="primary">
    {quantityIn(quantity, unit)}
  </Text>
);
