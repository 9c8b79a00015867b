import { type FormRow, picked } from '#/components/form/formRows';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickOptions } from '#/components/picker/pickers';
import type { Option } from '#/services/text/sharedEnums';
import type { UserApplicationDraft } from '#/trade/user/application/application';

interface OptionList<Value> {
  /** Absent until the list was read. */
  known?: readonly Option<Value>[];
  /** Asks again for a list that couldn't be read. */
  read: () => Promise<Option<Value>[]>;
}

/** What is chosen from, as the names of a choice have to be shown before anybody opens it. */
export function useOptionList<Value>(load: () => Promise<Option<Value>[]>, onError = tellFailure): OptionList<Value> {
  const latest = useLatest(load);
  const { data, reload } = useLoad(() => latest.current(), [latest], { onError });
  return {
    known: data,
    async read() {
      if (data) return data;
      const found = await load();
      void reload();
      return found;
    },
  };
}

/** A row for several options, which the draft holds by their values. */
export function optionsRow<Value>(
  title: string,
  pickerTitle: string,
  { known, read }: OptionList<Value>,
  chosen: readonly Value[],
  follow: (draft: UserApplicationDraft, options: Option<Value>[]) => Partial<UserApplicationDraft>,
): FormRow<UserApplicationDraft> {
  // Without its list a choice has no names. It stays chosen all the same, or the picker would hand back none.
  const value = known
    ? known.filter((option) => chosen.includes(option.value))
    : chosen.map((each) => ({ value: each, label: '' }));
  return {
    type: 'choice',
    title,
    text: value
      .map(({ label }) => label)
      .filter(Boolean)
      .join(),
    open: () => picked(pickOptions<Value>({ title: pickerTitle, value, fetch: read }), follow),
  };
}
