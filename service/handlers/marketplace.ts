import { cardNeeds } from '../cards.ts';
import { on } from '../registry.ts';

on('get_cards_needs', ({ member }) => cardNeeds(member));
