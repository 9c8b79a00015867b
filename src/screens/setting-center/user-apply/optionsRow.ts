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
  /** Reads the list again after a failure. */
  read: () => Promise<Option<Value>[]>;
}

/** Loads the options of a choice at once, as their names are shown before the user opens it. */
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

/** Returns a row for several options. The draft holds their values. */
export function optionsRow<Value>(
  title: string,
  pickerTitle: string,
  { known, read }: OptionList<Value>,
  chosen: readonly Value[],
  follow: (draft: UserApplicationDraft, options: Option<Value>[]) => Partial<UserApplicationDraft>,
): FormRow<UserApplicationDraft> {
  // Without its list a choice has no names. It still stays chosen, as the picker would otherwise clear it.
  const value = known
    ? chosen.flatMap((each) => known.find((option) => option.value === each) ?? [])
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
