import { fireEvent, render, screen } from '@testing-library/react';
import { Button } from '#/components/button/Button';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Card } from '#/components/page/Card';

const background = (name: string) => getComputedStyle(screen.getByRole('button', { name })).backgroundColor;
const color = (text: string) => getComputedStyle(screen.getByText(text)).color;

test('disabled and loading buttons take no presses', () => {
  const onPress = jest.fn();
  const { rerender } = render(
    <Button type="ghost" disabled onPress={onPress}>
      提交
    </Button>,
  );
  fireEvent.click(screen.getByRole('button'));
  expect(background('提交')).toBe('rgb(153, 153, 153)');
  expect(color('提交')).toBe('rgb(255, 255, 255)');

  rerender(
    <Button type="ghost" loading onPress={onPress}>
      提交
    </Button>,
  );
  fireEvent.click(screen.getByRole('button'));
  expect(screen.getByRole('progressbar')).toBeTruthy();
  expect(onPress).not.toHaveBeenCalled();

  rerender(
    <Button type="ghost" onPress={onPress}>
      提交
    </Button>,
  );
  fireEvent.click(screen.getByRole('button'));
  expect(color('提交')).toBe('rgb(102, 102, 102)');
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('disabled actions are grey and take no presses', () => {
  const onPress = jest.fn();
  const actions = [
    { text: '重置', type: 'gray', onPress },
    { text: '确定', type: 'primary', onPress, disabled: true },
  ];
  const { rerender } = render(<ButtonGroup type="round" actions={actions} />);
  for (const button of screen.getAllByRole('button')) fireEvent.click(button);
  expect(onPress).toHaveBeenCalledTimes(1);
  expect([background('重置'), background('确定')]).toEqual(['rgb(102, 102, 102)', 'rgb(153, 153, 153)']);

  rerender(<ButtonGroup actions={actions} />);
  for (const button of screen.getAllByRole('button')) fireEvent.click(button);
  expect(onPress).toHaveBeenCalledTimes(2);
  expect([color('重置'), color('确定')]).toEqual(['rgb(128, 128, 128)', 'rgb(153, 153, 153)']);
});

test('a card draws a dashed line before its body and before its footer', () => {
  const lines = (card: React.ReactElement) => {
    const { container, unmount } = render(card);
    const count = [...container.querySelectorAll('div')].filter(
      (element) => getComputedStyle(element).borderTopStyle === 'dashed',
    ).length;
    unmount();
    return count;
  };
  expect(lines(<Card header="标题" />)).toBe(0);
  expect(lines(<Card header="标题">{null}</Card>)).toBe(1);
  expect(lines(<Card footer={<Button>提交</Button>} />)).toBe(1);
  expect(
    lines(
      <Card header="标题" footer={<Button>提交</Button>}>
        <Button>明细</Button>
      </Card>,
    ),
  ).toBe(2);
});
