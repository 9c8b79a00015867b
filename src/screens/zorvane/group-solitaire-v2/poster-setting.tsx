import { ScrollView } from 'react-native';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { Form } from '#/components/input/Form';
import { NoData } from '#/components/page/NoData';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { mallRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { AddBlocks } from '#/trade/mall/poster/AddBlocks';
import type { PosterBlock } from '#/trade/mall/poster/poster';
import { ZorvanePoster } from '#/trade/mall/poster/ZorvanePoster';

/** The fields of an activity that this screen uses. */
interface Posted {
  id?: number;
  effective_state?: string;
  /** Whether the page was written in another editor. */
  enable_rich_text?: boolean;
  /** In the form of `openPoster`. */
  poster?: PosterBlock[];
}

export interface Params {
  valueData: Posted;
  /** Whether the page can't be changed. */
  readOnly?: boolean;
  /** Receives the whole activity with the new poster. */
  onChange: (activity: Posted) => void;
}

/** Edits the page of a group-chain activity. */
function PosterSetting({ navigation, route }: ScreenProps<Params>) {
  const { valueData, readOnly = false, onChange } = route.params;
  const [activity, setActivity, handBack] = useWorkingCopy(navigation, { value: valueData, onChange });
  const { id, effective_state, enable_rich_text = false, poster = [] } = activity;
  const isEditable = !readOnly && effective_state !== 'EXPIRED';
  const mayAdd = may(mallRight(id ? '群接龙-编辑' : '群接龙-新增'));
  const change = (update: (held: readonly PosterBlock[]) => PosterBlock[]) =>
    setActivity((held) => ({ ...held, poster: update(held.poster ?? []) }));
  useHeaderActions(
    navigation,
    enable_rich_text || !isEditable ? undefined : [{ title: $t({ defaultMessage: '保存' }), onPress: handBack }],
  );

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        {poster.length === 0 && <NoData text={$t({ defaultMessage: '还没有内容' })} />}
        <ZorvanePoster
          poster={poster}
          onChange={change}
          isAllowEditable={isEditable}
          enable_rich_text={enable_rich_text}
        />
      </ScrollView>
      {mayAdd && isEditable && !enable_rich_text && (
        <AddBlocks types={['text', 'img', 'sm-img', 'video']} onChange={change} />
      )}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/poster-setting',
  component: PosterSetting,
  options: { title: $t({ defaultMessage: '活动内容' }) },
});
