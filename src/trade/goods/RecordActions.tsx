import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { ListItem } from '#/components/list/ListItem';
import { savePicture } from '#/components/media/savePicture';
import { Popup } from '#/components/overlay/Popup';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

interface Props {
  actions: HeaderAction[];
  /** Pictures that the user can save on the device. */
  pictures?: { id: number | string; url: string }[];
}

/** The menu of a product's details. If there are several pictures, the user chooses the one to save. */
export function RecordActions({ actions, pictures = [] }: Props) {
  const [isChoosing, setChoosing] = useState(false);
  const [first, second] = pictures;
  const download = () => (second ? setChoosing(true) : first && void savePicture(first.url));
  const all = [...actions, ...(first ? [{ title: $t({ defaultMessage: '图片下载' }), onPress: download }] : [])];
  if (!all.length) return null;

  return (
    <>
      <HeaderOperators collapsed actions={all} />
      <Popup
        title={$t({ defaultMessage: '点击图片下载保存' })}
        visible={isChoosing}
        onClose={() => setChoosing(false)}
        footer={
          <ButtonGroup
            actions={[{ text: $t({ defaultMessage: '取消' }), type: 'primary', onPress: () => setChoosing(false) }]}
          />
        }
      >
        {pictures.map(({ id, url }, index) => (
          <ListItem key={id} onPress={() => void savePicture(url)}>
            <Image
              aria-label={$t({ defaultMessage: '图片{number}' }, { number: index + 1 })}
              source={{ uri: url }}
              resizeMode="contain"
              style={styles.picture}
            />
          </ListItem>
        ))}
      </Popup>
    </>
  );
}

const styles = StyleSheet.create({ picture: { width: scaleSize(160), height: scaleSize(160) } });
