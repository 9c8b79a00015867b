import { useState } from 'react';
import { FilterQuery } from '#/components/filter/FilterQuery';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { ModalView } from '#/components/overlay/ModalView';
import { Page } from '#/components/page/Page';
import { Contact } from '#/screens/homepage/service/Contact';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { setItem } from '#/services/session/preferences';
import { dispatch, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Shows the contacts of the support staff, and the switch for their tab on the home page. */
function ContactPage({ navigation }: ScreenProps) {
  const showContact = useSession(({ preferences }) => preferences.showContact);
  const [isOpen, setOpen] = useState(false);

  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '设置' }), icon: 'filter', onPress: () => setOpen(!isOpen) },
  ]);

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
  options: { title: $t({ defaultMessage: '联系客服' }) },
});
