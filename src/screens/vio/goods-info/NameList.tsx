import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

export interface NameParams {
  /** The current name. */
  value?: string;
  onChange?: (name: string) => void;
}

interface Props extends ScreenProps<NameParams> {
  load: () => Promise<string[]>;
}

/** Chooses one of a few names. The list is read again when the user returns from adding one. */
export function NameList({ navigation, route, load }: Props) {
  const { value, onChange } = route.params ?? {};
  const names = useLoad(load);
  useReturn(navigation, () => void names.reload());

  const choose = (name: string) => {
    if (name !== value) onChange?.(name);
    closeScreen(navigation, route);
  };
  return (
    <Page>
      <Loaded from={names} empty={<NoData />}>
        {(known) => (
          <VirtualList
            data={known}
            keyExtractor={(name) => name}
            renderItem={({ item }) => (
              <ChoiceRow chosen={item === value} onPress={() => choose(item)}>
                {item}
              </ChoiceRow>
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}
