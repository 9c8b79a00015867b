import { Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { PressArea } from '#/components/button/PressArea';
import { useEdited } from '#/components/form/useEdited';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { usePublish } from '#/components/hooks/usePublish';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { savedCards } from '#/screens/homepage/home/homeCards';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import {
  asyncHomepageSetting,
  type HomepageSetting,
  saveHomepageSetting,
} from '#/services/user/userCenterCompanyService';
import down from '#assets/img/move-down.png';
import up from '#assets/img/move-up.png';

export interface Params {
  setting: HomepageSetting;
  /** The branch of the user. */
  branchNum: number;
}

/** Swaps an item with its neighbour. */
function moved<Item>(items: Item[], from: number, to: number): Item[] {
  const next = [...items];
  [next[from], next[to]] = [next[to]!, next[from]!];
  return next;
}

/** Sets the order of the cards on the home page. */
function CardOrder({ navigation, route }: ScreenProps<Params>) {
  const { setting } = route.params;
  const [cards, setCards, letGo] = useEdited(() => savedCards(setting));
  const { run: save } = useRequest(saveHomepageSetting, {
    onSuccess() {
      letGo();
      Toast.success($t({ defaultMessage: '设置成功' }), 0.5, navigation.goBack, true);
    },
  });
  const submit = async () => {
    const question = $t({ defaultMessage: '是否确认保存首页模块展示顺序？' });
    if (!(await confirm(question, { ok: $t({ defaultMessage: '确认' }) }))) return;
    const content = cards.map((card, index) => ({ ...card, sort_num: index + 1 }));
    void save({ ...setting, type: 'APP_HOME_CONFIG', content });
  };

  return (
    <Page>
      <ScrollView>
        <List renderHeader={$t({ defaultMessage: '首页模块展示顺序' })}>
          {cards.map(({ card_name }, index) => (
            <ListItem
              key={card_name}
              title={inWords(card_name)}
              extra={
                <View style={styles.arrows}>
                  <Arrow
                    picture={up}
                    label={$t({ defaultMessage: '上移{card_name}' }, { card_name: inWords(card_name) })}
                    disabled={index === 0}
                    onPress={() => setCards(moved(cards, index, index - 1))}
                  />
                  <Arrow
                    picture={down}
                    label={$t({ defaultMessage: '下移{card_name}' }, { card_name: inWords(card_name) })}
                    disabled={index === cards.length - 1}
                    onPress={() => setCards(moved(cards, index, index + 1))}
                  />
                </View>
              }
            />
          ))}
        </List>
      </ScrollView>
      <ConfirmFooter onPress={submit}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Page>
  );
}

interface ArrowProps {
  picture: ImageSourcePropType;
  label: string;
  disabled: boolean;
  onPress: () => void;
}

const Arrow = ({ picture, label, disabled, onPress }: ArrowProps) => (
  <PressArea aria-label={label} disabled={disabled} onPress={onPress} style={disabled && styles.disabled}>
    <Image source={picture} style={styles.arrow} />
  </PressArea>
);

/** Publishes the order that was stored when the screen opened to the whole company. */
function Upload({ setting }: Pick<Params, 'setting'>) {
  const publish = usePublish(() => asyncHomepageSetting(setting), {
    question: $t({ defaultMessage: '请先保存再上传，上传上一次保存的结果，会覆盖其他用户设置，请确认是否上传？' }),
    ok: $t({ defaultMessage: '确认' }),
    toast: $t({ defaultMessage: '上传中' }),
    seconds: 0.5,
  });
  const press = () =>
    setting.id
      ? publish()
      : Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '暂无设置，请保存设置后在进行同步' }));
  return <HeaderOperators actions={[{ title: $t({ defaultMessage: '上传' }), onPress: press }]} />;
}

const styles = StyleSheet.create({
  arrows: { flexDirection: 'row', gap: whitespace_lg },
  arrow: { width: scaleSize(44), height: scaleSize(44) },
  disabled: { opacity: 0.3 },
});

export const StackScreen = defineScreen<Params>({
  name: 'homepage/card-sort-setting',
  component: CardOrder,
  options: ({ route: { params } }) => ({
    title: $t({ defaultMessage: '首页模块顺序设置' }),
    headerRight: () => params?.branchNum === HEAD_OFFICE && <Upload setting={params.setting} />,
  }),
});
