import { ScrollView, StyleSheet, View } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { TextField } from '#/components/input/TextField';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { dark_color, font_size_h3, light_color, primary_color, whitespace_lg } from '#/components/theme/themeTokens';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { newImage } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { type Step, useSteps } from '#/documents/steps';
import { type Draft, lasting, useDraft } from '#/screens/message/useDraft';
import { type GalleryImage, updateImages } from '#/services/documents/images';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { AppUser } from '#/services/partners/partners';
import { MESSAGES_UPDATED } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { newMessage } from '#/trade/message/messageRules';
import { sendMessage } from '#/trade/message/sendMessage';

const MOST_PICTURES = 3;
const MOST_NAMES = 20;

const namesOf = (users: AppUser[]): string => {
  const names = users.slice(0, MOST_NAMES).map(({ appUserName }) => appUserName);
  return names.join(',') + (users.length > MOST_NAMES ? '...' : '');
};

/** Returns the text about the first missing field. */
const complaintAbout = ({ users, topic, content }: Draft): string | undefined => {
  if (!users.length) return $t({ defaultMessage: '请选择接收人' });
  if (!topic) return $t({ defaultMessage: '请填写主题' });
  if (!content) return $t({ defaultMessage: '请填写正文' });
};

/** Returns whether the message's pictures are stored, too. */
async function send(draft: Draft): Promise<boolean> {
  const { user } = getSession();
  const id = await sendMessage(newMessage(user, draft));
  if (!id) return draft.images.length === 0;
  return updateImages('message_image', id, draft.images, { branchNum: user.branchNum });
}

function MessageEdit({ navigation }: ScreenProps) {
  const { draft, change, drop } = useDraft();
  const { users, images, topic, content } = draft;

  const take = useSteps(() => {});
  const sending: Step<Draft> = {
    text: $t({ defaultMessage: '发送' }),
    isOffered: () => true,
    checks: [
      complaintAbout,
      () => confirm($t({ defaultMessage: '请确认是否发送留言?' }), { title: $t({ defaultMessage: '发送' }) }),
    ],
    async act(message) {
      if (await send(message)) Toast.success($t({ defaultMessage: '发送成功' }), 3);
      else Toast.fail($t({ defaultMessage: '图片上传失败' }), 3);
      await drop();
      deviceEvents.emit(MESSAGES_UPDATED);
    },
    after: () => navigation.isFocused() && navigation.goBack(),
  };
  useHeaderActions(navigation, [{ title: sending.text, onPress: () => void take(sending, draft) }]);

  const chooseUsers = () =>
    navigation.navigate('message/new-users', {
      value: users,
      onChange: (chosen: AppUser[]) => change(() => ({ users: chosen })),
    });
  const attach = async (files: PickedFile[]) => {
    const added = await Promise.all(files.map(newImage).map(lasting));
    change((current) => ({ images: [...current.images, ...added].slice(-MOST_PICTURES) }));
  };
  const detach = (image: GalleryImage) =>
    change((current) => ({ images: current.images.filter((other) => other !== image) }));

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ListItem
          title={$t({ defaultMessage: '接收人' })}
          styles={{ title: styles.label }}
          onPress={chooseUsers}
          extra={<Icon name="plus-circle" size={scaleSize(40)} color={primary_color} />}
        >
          <Text size="h3" color="dark">
            {namesOf(users)}
          </Text>
        </ListItem>
        <InputItem
          title={$t({ defaultMessage: '主题' })}
          styles={{ title: styles.label }}
          value={topic}
          onChangeText={(text) => change(() => ({ topic: text }))}
          style={styles.topic}
          extra={
            <Camera maxFiles={MOST_PICTURES} amount={images.length} onSelect={attach}>
              <Icon name="clip" size={scaleSize(40)} color={primary_color} />
            </Camera>
          }
        />
        <ListItem title={$t({ defaultMessage: '附件' })} styles={{ title: styles.label }}>
          <ImagesGallery images={images} imageStyle={styles.picture} onRemove={detach} />
        </ListItem>
        <TextField
          aria-label={$t({ defaultMessage: '正文' })}
          placeholder={$t({ defaultMessage: '正文' })}
          placeholderTextColor={light_color}
          multiline
          value={content}
          onChangeText={(text) => change(() => ({ content: text }))}
          style={[styles.content, { minHeight: appWindow().height }]}
        />
      </ScrollView>
    </Form>
  );
}

/** Shows the author of the message. */
function Writer() {
  const { userName, branchName } = useSession(({ user }) => user);
  return (
    <View>
      <Text size="h1" lineHeight={scaleFont(38)} color="#fff" numberOfLines={1}>
        {userName}
      </Text>
      <Text size="sm" lineHeight={scaleFont(28)} color="#fff" numberOfLines={1}>
        {branchName}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  label: { width: scaleSize(120) },
  topic: { textAlign: 'left' },
  picture: { width: scaleSize(140), height: scaleSize(140), padding: 2 },
  content: {
    padding: whitespace_lg,
    backgroundColor: '#fff',
    fontSize: font_size_h3,
    lineHeight: font_size_h3 * 1.6,
    color: dark_color,
    textAlignVertical: 'top',
    outlineWidth: 0,
  },
  // Takes nearly all the free width.
  writer: { flexGrow: 99, maxWidth: '100%', alignItems: 'flex-start' },
});

export const StackScreen = defineScreen({
  name: 'message/edit',
  component: MessageEdit,
  options: () => ({ title: '', headerTitleContainerStyle: styles.writer, headerTitle: () => <Writer /> }),
});
