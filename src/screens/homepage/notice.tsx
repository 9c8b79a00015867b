import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Footer } from '#/components/page/Footer';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import type { GalleryImage } from '#/services/documents/images';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { CenterNotice } from '#/trade/message/messages';

export interface Params {
  notice: CenterNotice;
}

function Notice({ navigation, route }: ScreenProps<Params>) {
  const { noticeTitle, noticeDepartment, noticeAuditTime, noticeContext, attachments } = route.params.notice;
  const openAttachments = () => {
    const images = (attachments ?? []).map(
      ({ systemImageId, systemImageUrl }): GalleryImage => ({ id: systemImageId, url: systemImageUrl, deleted: false }),
    );
    navigation.navigate('common/upload-images', { images, editable: false });
  };
  return (
    <Page style={styles.page}>
      <Text role="heading" size="h1" color="dark" fontWeight="bold" style={styles.title}>
        {noticeTitle}
      </Text>
      <View style={styles.line}>
        <Text color="grey">{noticeDepartment}</Text>
        <Text color="light">{noticeAuditTime}</Text>
      </View>
      <RichTextView html={noticeContext ?? ''} showImage androidLayerType="software" />
      {!!attachments?.length && (
        <Footer hidable={false}>
          <ListItem title={$t({ defaultMessage: '附件' })} extra={attachments.length} arrow onPress={openAttachments} />
        </Footer>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: '#fff' },
  title: { textAlign: 'center', paddingTop: whitespace_lg, paddingHorizontal: whitespace_lg },
  line: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
  },
});

export const StackScreen = defineScreen<Params>({
  name: 'homepage/notice',
  component: Notice,
  options: { title: $t({ defaultMessage: '公告信息' }) },
});
