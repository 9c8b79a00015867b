import { Modal } from '#/components/overlay/Modal';
import { optionReader } from '#/components/picker/ChoicePage';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { MOST_TO_DOS } from '#/screens/homepage/home/toDos';
import { toDoTypes } from '#/screens/homepage/home/toDoTypes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { setItem } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Chooses the documents whose open ones the home page counts. */
function ToDoList({ navigation }: ScreenProps) {
  const options = [...toDoTypes()].map(([value, { label }]) => ({ label, value }));
  const { toDoList } = getSession().preferences;
  return (
    <MultiSelect
      {...optionReader}
      data={options}
      value={options.filter(({ value }) => toDoList.includes(value))}
      placeholder={$t({ defaultMessage: '输入待办事项名称' })}
      onChange={(chosen) => {
        if (chosen.length > MOST_TO_DOS) return Modal.error($t({ defaultMessage: '最多展示三个待办事项' }));
        dispatch(setItem({ toDoList: chosen.map(({ value }) => value as string) }));
        navigation.goBack();
      }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/edit-to-do-list',
  component: ToDoList,
  options: { title: $t({ defaultMessage: '添加待办事项' }) },
});
