import type { FormGroup } from '#/components/form/formRows';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';
import type { MallMedia } from '#/trade/mall/media/uploads';

interface Place<Draft, Field> {
  title: string;
  field: Field;
  change: (update: (held: Draft) => Draft) => void;
  locked: boolean;
}

/** The group of a field that holds one picture. */
export const pictureGroup = <Field extends string, Draft extends { [Name in Field]?: MallMedia | null }>(
  record: Draft,
  { title, field, change, locked }: Place<Draft, Field>,
): FormGroup<Draft> => ({
  title,
  rows: [],
  below: (
    <SingleMedia
      value={record[field]}
      locked={locked}
      onChange={(update) => change((held) => ({ ...held, [field]: update(held[field]) }))}
    />
  ),
});
