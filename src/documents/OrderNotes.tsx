import type { ComponentProps } from 'react';
import { DocumentNotes } from '#/documents/DocumentNotes';
import type { GalleryImage } from '#/services/documents/images';

interface Props
  extends Pick<ComponentProps<typeof DocumentNotes>, 'imagesTitle' | 'placeholder' | 'editable' | 'children'> {
  order: { images?: GalleryImage[]; orderMemo?: string };
  onChange: (changes: { images: GalleryImage[] } | { orderMemo: string }) => void;
}

/** The pictures and the remark of a document that keeps them with its other fields. */
export const OrderNotes = ({ order, onChange, ...field }: Props) => (
  <DocumentNotes
    images={order.images ?? []}
    onChangeImages={(images) => onChange({ images })}
    memo={order.orderMemo ?? ''}
    onChangeMemo={(orderMemo) => onChange({ orderMemo })}
    {...field}
  />
);
