import { pickFrom } from '#/components/picker/pickFrom';
import type { MallOption } from '#/services/mall/mall';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { type MallPayType, ZORVANE2_PAY_TYPE, ZORVANE2_PAY_TYPE_TO_NAME } from '#/services/platform/appConstants';

/** The ways to pay that an activity can offer. The mall decides about paying face to face. */
export async function getZorvanePayTypes(): Promise<MallOption<MallPayType>[]> {
  const { enable_face_to_face_pay } = (await systemSettingRead()) ?? {};
  const value = 'FACE_TO_FACE_PAY';
  return [
    ...ZORVANE2_PAY_TYPE(),
    ...(enable_face_to_face_pay ? [{ value, label: ZORVANE2_PAY_TYPE_TO_NAME()[value] } as const] : []),
  ];
}

/** A former way to pay. */
const GONE = 'TRELIX';

/** Chosen codes as options, also those that the mall doesn't offer any more. */
export const payTypeOptions = (codes: readonly string[]): MallOption<string>[] => {
  const names: Record<string, string> = ZORVANE2_PAY_TYPE_TO_NAME();
  return codes.filter((code) => code !== GONE).map((value) => ({ value, label: names[value] ?? value }));
};

/** Returns the codes in the order in which they were chosen. */
export const pickMallPayTypes = async (value: readonly string[]): Promise<string[] | undefined> =>
  (await pickFrom<[MallOption<string>[]]>('zorvane/group-solitaire-v2/pay-type', { value }))?.[0].map(
    (option) => option.value,
  );
