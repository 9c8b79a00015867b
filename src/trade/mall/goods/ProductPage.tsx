import { ScrollView } from 'react-native';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import { $t } from '#/services/text/intl';
import type { ProductDraft } from '#/trade/mall/goods/productDraft';
import { AddBlocks } from '#/trade/mall/poster/AddBlocks';
import type { PosterBlock } from '#/trade/mall/poster/poster';
import { ZorvanePoster } from '#/trade/mall/poster/ZorvanePoster';

interface Props {
  product: ProductDraft;
  onChange: (change: (poster: readonly PosterBlock[]) => PosterBlock[]) => void;
  /** Whether the page was made elsewhere when the editor opened. Typing here doesn't change that. */
  isForeign: boolean;
  locked: boolean;
}

/** The page that buyers see. A page that was made elsewhere can't be edited. */
export function ProductPage({ product, onChange, isForeign, locked }: Props) {
  const note = (
    <Text size="h4" color="grey" style={{ padding: whitespace_lg }}>
      {$t({ defaultMessage: '如需更多样式，请前往Web端设置，Web端修改后APP端仅查看' })}
    </Text>
  );
  if (isForeign)
    return (
      <>
        {note}
        <RichTextView html={product.detail ?? ''} showImage />
      </>
    );
  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled">
        {note}
        <ZorvanePoster poster={product.poster} onChange={onChange} isAllowEditable={!locked} />
      </ScrollView>
      {!locked && <AddBlocks types={['text', 'img', 'sm-img']} onChange={onChange} />}
    </>
  );
}
