import { independent, type WheelSet } from '#/components/wheel/wheelSet';
import { $t } from '#/services/text/intl';

const upTo = (count: number) =>
  Array.from({ length: count }, (_, number) => {
    const value = String(number).padStart(2, '0');
    return { value, label: value };
  });
const CLOCK = [upTo(24), upTo(60)];

/** The wheels for a time of day, whose values are the two halves of "HH:mm". */
export const clockWheels = (): WheelSet<string> =>
  independent(CLOCK, [$t({ defaultMessage: '时' }), $t({ defaultMessage: '分' })]);
