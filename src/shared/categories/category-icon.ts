/*
 * Turns the icon name and the color of a category into values that a template can bind. Icon names
 * are looked up in one fixed table of imported SVG files, and a missing or unknown name falls back
 * to the tag. A color passes if it starts with a hash sign; anything else becomes null, which
 * leaves a style binding unset.
 */
import airplane from '@phosphor-icons/core/regular/airplane.svg';
import arrows from '@phosphor-icons/core/regular/arrows-left-right.svg';
import baby from '@phosphor-icons/core/regular/baby.svg';
import bank from '@phosphor-icons/core/regular/bank.svg';
import basket from '@phosphor-icons/core/regular/basket.svg';
import briefcase from '@phosphor-icons/core/regular/briefcase.svg';
import film from '@phosphor-icons/core/regular/film-slate.svg';
import health from '@phosphor-icons/core/regular/first-aid.svg';
import fork from '@phosphor-icons/core/regular/fork-knife.svg';
import gift from '@phosphor-icons/core/regular/gift.svg';
import education from '@phosphor-icons/core/regular/graduation-cap.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import brush from '@phosphor-icons/core/regular/paint-brush.svg';
import question from '@phosphor-icons/core/regular/question.svg';
import receipt from '@phosphor-icons/core/regular/receipt.svg';
import bag from '@phosphor-icons/core/regular/shopping-bag.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import target from '@phosphor-icons/core/regular/target.svg';
import train from '@phosphor-icons/core/regular/train.svg';

/**
 * The keys are the names that categories are looked up by, so after renaming one, a category with
 * the old name shows the tag. Their order is also the order of the choices in the icon selection.
 */
export const categoryIcons: Readonly<Record<string, string>> = {
  airplane,
  'arrows-left-right': arrows,
  baby,
  bank,
  basket,
  briefcase,
  'film-slate': film,
  'first-aid': health,
  'fork-knife': fork,
  gift,
  'graduation-cap': education,
  house,
  'paint-brush': brush,
  question,
  receipt,
  'shopping-bag': bag,
  tag,
  target,
  train,
};

/** The icon for the icon name of a category. Unknown names get a tag. */
export const categoryIcon = (name?: string): string => categoryIcons[name ?? ''] ?? tag;

/** Only categories that members created have a color of their own. */
export const categoryColor = (color?: string): string | null => (color?.startsWith('#') ? color : null);
