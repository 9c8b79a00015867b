import { ButtonGroup } from '#/components/button/ButtonGroup';
import { $t } from '#/services/text/intl';
import { isOncePerPage, newBlock, type PosterBlock } from '#/trade/mall/poster/poster';

type NewType = Parameters<typeof newBlock>[0];

const texts = (): Record<NewType, string> => ({
  text: $t({ defaultMessage: '+文字' }),
  img: $t({ defaultMessage: '+大图' }),
  'sm-img': $t({ defaultMessage: '+小图' }),
  video: $t({ defaultMessage: '+视频' }),
  label: $t({ defaultMessage: '+标签' }),
  promise: $t({ defaultMessage: '+承诺' }),
  fans: $t({ defaultMessage: '+加粉' }),
});

interface Props {
  types: readonly NewType[];
  /** The present blocks, as some types can only be used once. */
  poster?: readonly PosterBlock[];
  onChange: (change: (held: readonly PosterBlock[]) => PosterBlock[]) => void;
}

/** Buttons that add a block at the end of a poster. */
export const AddBlocks = ({ types, poster = [], onChange }: Props) => (
  <ButtonGroup
    actions={types.map((type) => ({
      text: texts()[type],
      type: 'primary',
      disabled: isOncePerPage(type) && poster.some((block) => block.type === type),
      onPress: () => onChange((held) => [...held, newBlock(type)]),
    }))}
  />
);
