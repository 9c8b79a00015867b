import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { TextField } from '#/components/input/TextField';
import { PickerRow } from '#/components/picker/PickerItem';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_color_dark, font_size_h3, light_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import { $t } from '#/services/text/intl';
import { MediaSlot } from '#/trade/mall/media/MediaSlot';
import type { MallMedia } from '#/trade/mall/media/uploads';
import { type Attached, type AttachInfo, attachedIn, moveBlock, type PosterBlock } from '#/trade/mall/poster/poster';

interface Props {
  poster?: readonly PosterBlock[];
  /** Called with a function, as pictures arrive after the press and blocks may have moved by then. */
  onChange: (change: (held: readonly PosterBlock[]) => PosterBlock[]) => void;
  isAllowEditable?: boolean;
  /** The page was made elsewhere, and is shown as it is. */
  enable_rich_text?: boolean;
  /** Lets the user choose labels, promises or fan groups. Returns undefined when there is no new choice. */
  onSelectAttachInfo?: (chosen: AttachInfo[], type: Attached) => Promise<AttachInfo[] | undefined>;
}

const titles = (): Partial<Record<PosterBlock['type'], string>> => ({
  text: $t({ defaultMessage: '文字' }),
  img: $t({ defaultMessage: '大图' }),
  'sm-img': $t({ defaultMessage: '小图' }),
  video: $t({ defaultMessage: '视频' }),
  label: $t({ defaultMessage: '标签' }),
  promise: $t({ defaultMessage: '承诺' }),
  fans: $t({ defaultMessage: '加粉' }),
});
const MOST: Partial<Record<PosterBlock['type'], number>> = { img: 5, video: 1 };

/** The editor of a page that buyers see, a card for each block. */
export function ZorvanePoster(props: Props) {
  const { poster = [], onChange, isAllowEditable = true, enable_rich_text = false } = props;
  const edits = isAllowEditable && !enable_rich_text;
  return poster.map((block, place) => (
    <View key={block.key ?? place} style={styles.card}>
      {!enable_rich_text && (
        <View style={styles.head}>
          <Text size="h3" color="grey">
            {titles()[block.type]}
          </Text>
          {edits && (
            <View style={styles.buttons}>
              <Button type="ghost" size="xs" onPress={() => onChange((held) => moveBlock(held, block.key, -1))}>
                {$t({ defaultMessage: '上移' })}
              </Button>
              <Button type="ghost" size="xs" onPress={() => onChange((held) => moveBlock(held, block.key, 1))}>
                {$t({ defaultMessage: '下移' })}
              </Button>
              <Button
                type="ghost"
                size="xs"
                onPress={() => onChange((held) => held.filter(({ key }) => key !== block.key))}
              >
                {$t({ defaultMessage: '删除' })}
              </Button>
            </View>
          )}
        </View>
      )}
      <Content {...props} block={block} isAllowEditable={edits} />
    </View>
  ));
}

function Content({
  block,
  onChange,
  isAllowEditable,
  enable_rich_text,
  onSelectAttachInfo,
}: Props & { block: PosterBlock }) {
  const { height } = useWindowDimensions();
  /** Finds the block by its key, as it may have moved. */
  const put = (change: (content: never) => PosterBlock['content']) =>
    onChange((held) =>
      held.map((each) =>
        each.key === block.key ? ({ ...each, content: change(each.content as never) } as PosterBlock) : each,
      ),
    );

  switch (block.type) {
    case 'text':
      return (
        <TextField
          aria-label={$t({ defaultMessage: '文字' })}
          multiline
          numberOfLines={4}
          editable={isAllowEditable}
          value={block.content}
          maxLength={120}
          placeholder={$t({ defaultMessage: '请输入文字' })}
          placeholderTextColor={light_color}
          onChangeText={(text) => put(() => text)}
          style={styles.text}
        />
      );
    case 'img':
    case 'sm-img':
    case 'video':
      return (
        <MediaSlot
          value={block.content}
          kind={block.type === 'video' ? 'video' : 'photo'}
          max={MOST[block.type]}
          locked={!isAllowEditable}
          onChange={(change) => put((content: readonly MallMedia[]) => change(content))}
        />
      );
    case 'rich-text':
      return enable_rich_text ? (
        <RichTextView html={block.content} nestedScrollEnabled style={{ minHeight: height - 120 }} />
      ) : null;
    case 'label':
    case 'promise':
    case 'fans': {
      const { type, content } = block;
      const chosen = attachedIn(content);
      const choose = async () => {
        const changed = await onSelectAttachInfo?.(chosen, type);
        if (changed) put(() => (changed.length ? JSON.stringify(changed) : ''));
      };
      return (
        <PickerRow
          extra={chosen.map((each) => each.content?.name).join(',') || undefined}
          disabled={!isAllowEditable || !onSelectAttachInfo}
          onPress={() => void choose()}
        />
      );
    }
    // Blocks that only the web editor has.
    default:
      return null;
  }
}

const styles = StyleSheet.create({
  card: { marginTop: whitespace, backgroundColor: '#fff' },
  head: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    paddingTop: whitespace,
    paddingHorizontal: whitespace_lg,
  },
  buttons: { flexDirection: 'row', gap: whitespace },
  text: {
    minHeight: scaleSize(200),
    padding: whitespace_lg,
    textAlignVertical: 'top',
    outlineWidth: 0,
    fontSize: font_size_h3,
    color: font_color_dark,
  },
});
