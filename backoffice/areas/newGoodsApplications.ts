import { omit } from '#/services/http/pick';
import type { ProductRecord, SavedProduct } from '#/trade/goods/company/companyGoods';
import {
  APPLICATION_FIELDS,
  type ApplicationForm,
  type ApplicationRow,
  PosItemStatus,
  type StoredApplication,
} from '#/trade/goods/companyApplication/application';
import { area, finds, numberedPage, Refusal, type Sent, takes } from '../area';
import { sinceMidnight, stamp } from '../clock';
import { keptList } from '../keptList';
import { ean13 } from '../seed/goods';
import { pinyinInitials } from '../seed/pinyin';
import type { World } from '../world';
import { companyProduct, keepProduct, PRODUCT, recordIn, settingsOf, TYPES } from './companyGoods';

/** New products that shops ask the goods centre for. Head office approves them, which makes the product, or refuses. */

type Stored = StoredApplication & { apply_id: number; branch_num: number };

/** Converts a product to the form of applications: single records without ids. */
function applied(record: ProductRecord): StoredApplication {
  const { item_num: _, item_specs = [], item_spec_list: __, item_tag_relations: tags = [], ...rest } = record;
  const { material_library_relations = [], extended_property_relation_list = [], ...goods } = rest;
  const { supplier_read_dto: _____, ...relation } = record.store_item_supplier_dto ?? {};
  return {
    ...goods,
    // Holds only the supplier's number.
    store_item_supplier_dto: relation,
    item_brand: record.item_brand?.[0],
    item_department: record.item_department?.[0],
    item_category: record.item_category?.[0],
    spec_list: item_specs.map(({ spec_num: ___, ...spec }) => spec),
    tags: tags.map(({ item_tag }) => item_tag),
    material_libraries: material_library_relations.map(({ id, material_library }) => ({ id, ...material_library })),
    extended_property_list: extended_property_relation_list.map(({ item_extended_property, property_value }) => ({
      id: item_extended_property.id!,
      value: property_value,
    })),
  };
}

/** Converts an application to the product that it asks for. */
function asProduct(form: ApplicationForm, world: World): SavedProduct {
  const record = omit(form, [
    ...APPLICATION_FIELDS,
    'branch_id',
    'apply_branch_id',
    'delivery_center',
    'center_branch_flag',
  ]);
  const { spec_list, tag_list, material_list, extended_property_list, ...goods } = record;
  return {
    ...goods,
    item_spec_list: spec_list,
    item_tag_relation_list: tag_list.map((tag_id) => ({ tag_id })),
    material_list: material_list.map((material_id) => ({ material_id })),
    extended_property_relation_list: extended_property_list.flatMap(({ id, value }) =>
      (settingsOf(world).property_list ?? [])
        .filter((property) => property.id === id)
        .map((property) => ({ ...property, property_value: value })),
    ),
  };
}

const HOUR = 3_600_000;

/** Applications of the last days, for goods that the company already has. */
const applicationsOf = (world: World): Stored[] => keptList(world, 'new goods applications', () => firstOnes(world));

function firstOnes(world: World): Stored[] {
  const { AUDITING, PASS, FAILED } = PosItemStatus;
  const now = world.clock();
  // The list begins with today. Before four in the morning the applications were made closer together.
  const hour = Math.min(HOUR, sinceMidnight(now) / 4);
  const wishes: [name: string, like: number, state: PosItemStatus, branchNum: number, hours: number, memo?: string][] =
    [
      ['阳光玫瑰葡萄', 1046, AUDITING, 11, 0.4],
      ['低糖燕麦片', 1142, AUDITING, 12, 1.2],
      ['冷萃乌龙茶', 1159, AUDITING, 11, 74],
      ['', 1141, PASS, 11, 2],
      ['进口矿泉水', 1156, FAILED, 11, 3, '已有同类商品'],
    ];
  return wishes.map(([item_name, like, state, branch_num, hours, memo], i): Stored => {
    const code = `99${i + 1}0`;
    const { item_bars: _, ...model } = applied(companyProduct(world, like));
    const names = { item_name, item_code: code, bar_code: ean13(Number(code)), pinyin: pinyinInitials(item_name) };
    const wanted = {
      ...names,
      spec_list: model.spec_list?.map((spec) => ({
        ...spec,
        spec_name: item_name,
        spec_pinyin: names.pinyin,
        spec_code: code,
        bar_code: names.bar_code,
      })),
    };
    return {
      ...model,
      // What was passed has become one of the goods.
      ...(item_name && wanted),
      apply_id: 15 + i,
      apply_positem_state_code: state,
      apply_creator: '小林',
      apply_create_time: stamp(now - hours * hour),
      ...(state !== AUDITING && { apply_auditor: '陈晨', apply_auditor_time: stamp(now - hour) }),
      memo,
      branch_num,
    };
  });
}

/** Returns an application that can still change, as nobody has decided about it. */
function pendingOne(world: World, id: unknown): Stored {
  const found = applicationsOf(world).find(({ apply_id }) => apply_id === Number(id));
  if (!found) throw new Refusal('新品申请不存在');
  if (found.apply_positem_state_code !== PosItemStatus.AUDITING) throw new Refusal('新品申请已处理');
  return found;
}

const BRANCH = ['branch_num', 'branch_id', 'delivery_center', 'center_branch_flag'] as const;
const FORM = [
  ...PRODUCT,
  ...BRANCH,
  ...['apply_id', 'apply_positem_state_code', 'apply_creator', 'apply_create_time', 'apply_auditor'],
  ...['apply_auditor_time', 'memo', 'apply_branch_id', 'spec_list', 'tag_list', 'extended_property_list'],
] as const;

/** Forms send the branch of their sender, but an application keeps the branch that made it. */
const keep = (held: Stored, form: ApplicationForm, world: World): Stored =>
  Object.assign(held, applied(recordIn(asProduct(form, world), world)), { branch_num: held.branch_num });

function decide(held: Stored, state: PosItemStatus, { account }: Pick<Sent<never>, 'account'>, world: World): void {
  held.apply_positem_state_code = state;
  held.apply_auditor = account.name;
  held.apply_auditor_time = world.time();
}

/** Makes the product, unless another one has its code or barcode. */
const pass = (change: (form: ApplicationForm, world: World) => ApplicationForm = (form) => form) =>
  takes(FORM, (incoming, world) => {
    const held = pendingOne(world, incoming.body.apply_id);
    const form = change(incoming.body as ApplicationForm, world);
    const others = world.offered();
    if (form.item_code && others.some(({ itemCode }) => itemCode === form.item_code))
      throw new Refusal(`商品代码重复[${form.item_code}]`);
    const isTaken =
      form.bar_code && others.some(({ itemBarcodes }) => itemBarcodes?.split(',').includes(form.bar_code!));
    if (isTaken && settingsOf(world).bar_unique_check) throw new Refusal(`商品条码重复[${form.bar_code}]`);
    keepProduct(asProduct(form, world), world);
    decide(keep(held, form, world), PosItemStatus.PASS, incoming, world);
  });

/** Returns the form with new codes for the product and its main spec. */
function regenerated(form: ApplicationForm, world: World): ApplicationForm {
  const item_code = `9${String(world.goods.length + 1).padStart(5, '0')}`;
  const bar_code = `2${item_code.padEnd(7, '0')}`;
  const spec_list = form.spec_list.map((spec) =>
    spec.main_spec_flag ? { ...spec, spec_code: item_code, bar_code } : spec,
  );
  return { ...form, item_code, bar_code, spec_list };
}

const rowOf = (application: Stored, world: World): ApplicationRow => ({
  apply_positem_fid: application.apply_id,
  apply_positem_state_code: application.apply_positem_state_code!,
  apply_positem_create_time: application.apply_create_time,
  branch_name: world.branches.find(({ branchNum }) => branchNum === application.branch_num)?.branchName,
  pos_item_dto: {
    item_name: application.item_name,
    store_item_pinyin: application.pinyin,
    item_type: Number(Object.keys(TYPES).find((code) => TYPES[Number(code)] === application.item_type) ?? 1),
    item_code: application.item_code,
    item_barcode: application.bar_code,
    item_memo: application.memo,
  },
});

export const newGoodsApplications = area({
  prefix: '/vireon-base/quorix.base.business.item.apply.',
  payload: 'result',
  calls: {
    'POST page.new': takes(
      [
        ...BRANCH,
        ...(['page', 'size', 'time_type', 'start_time', 'end_time', 'status', 'keyword'] as const),
        ...(['branch_name', 'select_branch_num', 'apply_positem_creator'] as const),
      ],
      ({ body }, world) => {
        const { apply_positem_creator: creator, select_branch_num: branch } = body;
        const found = applicationsOf(world).filter((each) => {
          const time = (body.time_type === 'AUDIT' ? each.apply_auditor_time : each.apply_create_time) ?? '';
          return (
            PosItemStatus[each.apply_positem_state_code!] === body.status &&
            time >= body.start_time &&
            time <= body.end_time &&
            (body.center_branch_flag || body.delivery_center || each.branch_num === body.branch_num) &&
            (!branch || each.branch_num === branch) &&
            (!creator || each.apply_creator === creator) &&
            finds(body.keyword, [each.item_name, each.item_code, each.bar_code, each.pinyin])
          );
        });
        return { content: numberedPage(found, body).map((each) => rowOf(each, world)) };
      },
    ),
    'POST read.new': takes(['apply_id'], ({ body }, world) => {
      const found = applicationsOf(world).find(({ apply_id }) => apply_id === body.apply_id);
      return found && omit(found, ['branch_num']);
    }),
    'POST create.new': takes(FORM, ({ body, account }, world) => {
      if (!body.item_name) throw new Refusal('商品名称不能为空');
      const made = {
        apply_id: 1000 + world.issue(),
        apply_positem_state_code: PosItemStatus.AUDITING,
        apply_creator: account.name,
        apply_create_time: world.time(),
        branch_num: body.branch_num,
      };
      applicationsOf(world).unshift({ ...keep(made, body as ApplicationForm, world), ...made });
    }),
    'POST update.new': takes(FORM, ({ body }, world) => {
      const held = pendingOne(world, body.apply_id);
      const { apply_id, apply_positem_state_code, apply_creator, apply_create_time } = held;
      const own = { apply_id, apply_positem_state_code, apply_creator, apply_create_time };
      Object.assign(keep(held, body as ApplicationForm, world), own);
    }),
    'POST delete.new': takes(['apply_id', ...BRANCH], ({ body }, world) => {
      const all = applicationsOf(world);
      all.splice(all.indexOf(pendingOne(world, body.apply_id)), 1);
    }),
    'POST template.read': takes(['company_user_id'], ({ body }, world) =>
      world.kept.get(`application template/${body.company_user_id}`),
    ),
    'POST template.save': takes(FORM, ({ body }, world) => {
      const template = applied(recordIn(asProduct(body as ApplicationForm, world), world));
      world.kept.set(`application template/${body.company_user_id}`, template);
    }),
    'POST pass.new': pass(),
    'POST pass.only.new': pass(),
    'POST generate.new': pass(regenerated),
    'POST reject.new': takes([...FORM, 'reject_reason'], (incoming, world) => {
      const { reject_reason, apply_id } = incoming.body;
      if (!reject_reason || reject_reason.length > 120) throw new Refusal('驳回原因有误');
      const held = pendingOne(world, apply_id);
      held.memo = reject_reason;
      decide(held, PosItemStatus.FAILED, incoming, world);
    }),
  },
});

/** Locks with any name, each with the name of its holder. The last user to lock is the holder. */
export const operatorLocks = area({
  prefix: '/vireon-base/quorix.base.operator.',
  payload: 'result',
  calls: {
    'POST lock.check': takes(['key', 'value'], ({ query }, { locks }) => {
      const holder = locks.get(`operator/${query.key}`);
      return holder === query.value ? '' : holder;
    }),
    'POST lock': takes(
      ['key', 'value'],
      ({ query }, { locks }) => void locks.set(`operator/${query.key}`, query.value!),
    ),
    'POST unlock': takes(['key', 'value'], ({ query }, { locks }) => {
      if (locks.get(`operator/${query.key}`) === query.value) locks.delete(`operator/${query.key}`);
    }),
  },
});
