import { type ChartOption, slicesOf } from '#/components/chart/chartOption';
import { scaleSize } from '#/components/theme/sizeScale';
import type { CommentQuery, CommentSummary } from '#/screens/crm/comment-analysis/commentService';
import { $t } from '#/services/text/intl';
import { masked } from '#/services/user/phone';
import { isEmpty, type ReportQuery, userCenterIds } from '#/trade/report/reportService';
import { wholeDaysToServer } from '#/trade/report/serverTime';
import type { ValueCard } from '#/trade/report/ValueCards';

/** The worst grades first, and the newest comments of each grade. */
export const WORST_FIRST = [
  { direction: 'ASC', property: 'comment_grade' },
  { direction: 'DESC', property: 'comment_time' },
] as const;

export function commentQuery(query: ReportQuery): CommentQuery {
  const [comment_time_from, comment_time_to] = wholeDaysToServer(query);
  return { branch_ids: userCenterIds(query.branches), comment_time_from, comment_time_to };
}

/** Returns the cards of the summary. The service has calculated the values, so they are shown unchanged. */
export function commentCards(summary: CommentSummary = {}): ValueCard[] {
  const text = (value: number | string | undefined | null, sign = '') => (isEmpty(value) ? '---' : `${value}${sign}`);
  return [
    { key: 'grade', name: $t({ defaultMessage: '平均评分' }), text: text(summary.avg_comment_grade) },
    { key: 'count', name: $t({ defaultMessage: '评价总数' }), text: text(summary.comment_count) },
    { key: 'orders', name: $t({ defaultMessage: '会员客单数' }), text: text(summary.customer_order_count) },
    { key: 'share', name: $t({ defaultMessage: '评价占比' }), text: text(summary.order_comment_proportion, '%') },
    { key: 'rank', name: $t({ defaultMessage: '门店排名' }), text: text(summary.branch_ranking || undefined) },
  ];
}

const COLORS = ['#0FB7C3', '#5E74F0', '#279F6A', '#FEB128', '#F17C21', '#EE4123'];

/** Returns the number of comments for each grade as a ring chart. */
export const gradesChart = ({ comment_proportion_details }: CommentSummary = {}): ChartOption => ({
  legend: { show: false },
  xAxis: undefined,
  yAxis: undefined,
  color: COLORS,
  tooltip: {
    trigger: 'item',
    formatter: `{a}\n${$t(
      { defaultMessage: '{grade} : {count}人 ({share}%)' },
      { grade: '{b}', count: '{c}', share: '{d}' },
    )}`,
  },
  series: {
    type: 'pie',
    name: $t({ defaultMessage: '评价统计' }),
    radius: [scaleSize(90), scaleSize(140)],
    center: ['50%', '50%'],
    data: slicesOf(
      (comment_proportion_details ?? []).map(({ comment_grade, comment_grade_count }) => ({
        name: $t({ defaultMessage: '{grade}星' }, { grade: comment_grade }),
        value: comment_grade_count,
      })),
    ),
  },
});

/** Returns the first phone number of a text with hidden middle digits. */
export const maskedPhone = (text: string | null | undefined): string => (text ?? '').replace(/\d{11}/, masked);

const PICTURE = /\.(png|jpe?g|gif|bmp)$/i;
export const isPicture = (address: string): boolean => PICTURE.test(address);
