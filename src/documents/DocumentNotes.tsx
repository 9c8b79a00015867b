import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { orNone } from '#/components/text/orNone';
import { whitespace } from '#/components/theme/themeTokens';
import type { GalleryImage } from '#/services/documents/images';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

interface Props {
  /** Left out where a document has no pictures of its own. */
  images?: GalleryImage[];
  onChangeImages?: (images: GalleryImage[]) => void;
  /** The picture screen has a limit of its own. */
  maxImages?: number;
  /** "上传照片" unless given. */
  imagesTitle?: string;
  memo: string;
  onChangeMemo: (memo: string) => void;
  /** Stands in an empty remark; "输入单据备注" unless given. */
  placeholder?: string;
  editable?: boolean;
  /** Rows between the remark, which comes first then, and the pictures. */
  children?: ReactNode;
}

/** The pictures and the remark of a document. */
export function DocumentNotes({
  images,
  onChangeImages,
  maxImages: maxFiles,
  imagesTitle = $t({ defaultMessage: '上传照片' }),
  memo,
  onChangeMemo,
  placeholder = $t({ defaultMessage: '输入单据备注' }),
  editable = true,
  children,
}: Props) {
  const remark = editable ? (
    <InputItem
      title={$t({ defaultMessage: '备注' })}
      placeholder={placeholder}
      maxLength={100}
      value={memo}
      // Changes the document at every key: a save right after typing must have the whole text.
      onChangeText={onChangeMemo}
    />
  ) : (
    // An input field would cut off a long remark.
    <ListItem title={$t({ defaultMessage: '备注' })} extra={orNone(memo)} />
  );
  return (
    <List style={styles.list}>
      {children && remark}
      {children}
      {images && (
        <ListItem
          title={imagesTitle}
          extra={String(images.filter(({ deleted }) => !deleted).length)}
          arrow
          onPress={() => navigate('common/upload-images', { images, onChange: onChangeImages, editable, maxFiles })}
        />
      )}
      {!children && remark}
    </List>
  );
}

const styles = StyleSheet.create({ list: { marginBottom: whitespace } });
