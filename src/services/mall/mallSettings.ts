import { mall } from '#/services/mall/mall';

/** A text or a picture on a poster. Further fields set its position. */
export interface PosterMark {
  /** In the notation `rgb(…)` or `rgba(…)`. */
  font_color?: string;
  /** The mark is a picture. */
  image_watermark?: boolean;
  /** The mark is this text. */
  content?: string;
}

export interface ZorvaneSystemSetting {
  enable_face_to_face_pay?: boolean;
  self_shipped_order_settings?: {
    image_url?: string;
    image_width?: number;
    image_height?: number;
    watermark_details?: PosterMark[];
  };
  enable_promotion_start_remind?: boolean;
  /** Orders stay at their branch. */
  not_allow_change_pick_branch?: boolean;
  /** The mall's live rooms run on a platform of their own, not in the mini-program. */
  vhall_app_key?: string;
  /** Lists show only the end of an order's number. */
  order_no_masking?: boolean;
}
export const systemSettingRead = mall.get<ZorvaneSystemSetting>('systemsetting.read', {
  read: (settings?: ZorvaneSystemSetting) => settings ?? {},
});
/** Only set if the mall belongs to an enterprise WeChat; screens read nothing else of it. */
export const readwecomsuit = mall.get<{ id?: number } | undefined>('wecomsuit.read');
