import { useLayoutEffect, useState } from 'react';
import { FilterQuery } from '#/components/FilterQuery';
import { HeaderOperators } from '#/components/HeaderOperators';
import { ModalView } from '#/components/ModalView';
import { Page } from '#/components/Page';
import { SwitchBtn } from '#/components/SwitchBtn';
import { Contact } from '#/screens/homepage/service/Contact';
import { $t } from '#/services/intl';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';
import { setItem } from '#/services/session/preferences';
import { dispatch, useSession } from '#/services/session/session';

/** The ways to the people who help, and whether they have a tab of their own on the home page. */
function ContactPage({ navigation }: ScreenProps) {
  const showContact = useSession(({ preferences }) => preferences.showContact);
  const [isOpen, setOpen] = useState(false);

  useLayoutEffect(() => {
    const toggle = { title: $t({ defaultMessage: '设置' }), icon: 'filter', onPress: () => setOpen((open) => !open) };
    navigation.setOptions({ headerRight: () => <HeaderOperators actions={[toggle]} /> });
  }, [navigation]);

  const label = $t({ defaultMessage: '首页导航是否显示在线客服' });
  const save = (chosen: { showContact: boolean }) => {
    setOpen(false);
    dispatch(setItem(chosen));
  };

  return (
    <Page>
      <Contact headerShow={false} />
      <ModalView mountContainer="parent" visible={isOpen} onClose={() => setOpen(false)}>
        <FilterQuery
          data={[
            {
              key: 'showContact',
              label,
              render: (values, change) => (
                <SwitchBtn aria-label={label} value={values.showContact} onValueChange={change} />
              ),
            },
          ]}
          value={{ showContact }}
          defaultValue={{ showContact: false }}
          onChange={save}
        />
      </ModalView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/contact',
  component: ContactPage,
  options: () => ({ title: $t({ defaultMessage: '联系客服' }) }),
});
