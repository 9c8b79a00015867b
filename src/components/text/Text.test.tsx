import { fireEvent, render, screen } from '@testing-library/react';
import { Linking } from 'react-native';
import { Icon } from '#/components/text/Icon';
import { Label } from '#/components/text/Label';
import { Text } from '#/components/text/Text';

const look = (text: string) => {
  const { color, fontSize } = getComputedStyle(screen.getByText(text));
  return [color, fontSize];
};

test('names of the theme come first, anything else is taken as it is', () => {
  render(
    <>
      <Text size="normal" color="grey">
        token
      </Text>
      <Text size={15} color="gray">
        raw
      </Text>
      <Text size="h1" color="error" style={{ color: '#fff' }}>
        own
      </Text>
      <Label type="success" {...{ color: 'red', size: 'h1' }}>
        已审核
      </Label>
    </>,
  );
  expect(look('token')).toEqual(['rgb(102, 102, 102)', '12px']);
  expect(look('raw')).toEqual(['rgb(128, 128, 128)', '15px']);
  expect(look('own')).toEqual(['rgb(255, 255, 255)', '16px']);
  expect(look('已审核')).toEqual(['rgb(255, 255, 255)', '13px']);
});

test('a telephone number is dialled unless the press means something else', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no telephone'));
  const log = jest.spyOn(console, 'log').mockImplementation(() => {});
  const onPress = jest.fn();
  render(
    <>
      <Text tel="13800000000">联系人</Text>
      <Text tel="13900000000" onPress={onPress}>
        详情
      </Text>
    </>,
  );
  fireEvent.click(screen.getByRole('button', { name: '联系人' }));
  fireEvent.click(screen.getByRole('button', { name: '详情' }));
  await Promise.resolve();
  expect(open.mock.calls).toEqual([['tel:13800000000']]);
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(log).toHaveBeenCalled();
});

test('a glyph is a character of the icon font that screen readers pass over', () => {
  const { container } = render(<Icon name="back" size={20} />);
  const glyph = container.firstElementChild!;
  expect(glyph.textContent).toBe('\ue60d');
  expect(getComputedStyle(glyph).fontFamily).toBe('iconfont');
  expect(glyph.getAttribute('aria-hidden')).toBe('true');
});
