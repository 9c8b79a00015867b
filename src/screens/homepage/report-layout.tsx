import { ScrollView } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { usePublish } from '#/components/hooks/usePublish';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { allFieldList, type FigureGroup, type HomeFigure, isOn, switchFigure } from '#/screens/homepage/home/figures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { dispatch, getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { publishResource } from '#/services/user/resources';

const publish = () => publishResource('homepage/report-layout', getSession().reportVisiableParams.homePageReportShow);

/** Chooses the figures of the home page. */
function ReportLayout({ navigation }: ScreenProps) {
  const layout = useSession(({ reportVisiableParams }) => reportVisiableParams.homePageReportShow);
  const isHeadOffice = useSession(({ user }) => user.branchNum === HEAD_OFFICE);
  const giveToAll = usePublish(publish, {
    question: $t({ defaultMessage: '上传上一次保存的结果，会覆盖其他门店设置，请确认是否上传?' }),
  });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '上传' }), disabled: !isHeadOffice, onPress: () => void giveToAll() },
  ]);

  const valueChange = (value: boolean, figure: HomeFigure, group: FigureGroup) => {
    const homePageReportShow = switchFigure(layout, group, figure, value);
    if (homePageReportShow) dispatch(reportVisiableParamsSlice.actions.setState({ homePageReportShow }));
    else Modal.alert($t({ defaultMessage: '尊敬的用户' }), $t({ defaultMessage: '首行数据至少展示1个' }));
  };

  const titles: [FigureGroup, string][] = [
    ['first', $t({ defaultMessage: '首行数据' })],
    ['second', $t({ defaultMessage: '下拉数据' })],
  ];
  const figures = allFieldList();
  return (
    <Page>
      <ScrollView>
        {titles.map(([group, title]) => (
          <List key={group} renderHeader={title}>
            {figures[group].map((figure) => (
              <SwitchItem
                key={figure.client}
                title={figure.title}
                value={isOn(layout, group, figure)}
                onValueChange={(value) => valueChange(value, figure, group)}
              />
            ))}
          </List>
        ))}
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/report-layout',
  component: ReportLayout,
  options: { title: $t({ defaultMessage: '首页展示字段' }) },
});
