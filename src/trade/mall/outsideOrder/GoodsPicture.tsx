import { useState } from 'react';
import { PressArea } from '#/components/button/PressArea';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { ImageViewer } from '#/components/media/ImageViewer';
import { $t } from '#/services/text/intl';

interface Props {
  urls: readonly (string | undefined)[];
}

/** The first picture of a product on a platform. A press shows all its pictures on the whole screen. */
export function GoodsPicture({ urls }: Props) {
  const [isOpen, setOpen] = useState(false);
  const images = urls.flatMap((url, id) => (url ? { id, url } : []));
  const picture = <GoodsAvatar compress size="lg" url={images[0]?.url} />;
  if (!images.length) return picture;
  return (
    <>
      <PressArea role="button" aria-label={$t({ defaultMessage: '查看图片' })} onPress={() => setOpen(true)}>
        {picture}
      </PressArea>
      {isOpen && <ImageViewer images={images} index={0} onClose={() => setOpen(false)} />}
    </>
  );
}
