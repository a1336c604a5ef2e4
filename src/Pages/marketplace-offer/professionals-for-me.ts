import { Component } from '@angular/core';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { pageParts } from '../../shared/forms/page-parts';
import { ngRating } from '../../shared/reviews/rating-box';
import { VelmoraPage } from '../../shared/page/route-page';
import { Marketplace } from './marketplace';

export interface Profession {
  title: string;
  /** The address of the full list. */
  address: string;
  people: InstitutionRecord[];
}

export interface ProfessionalsData {
  /** The member's city, such as "Albany, NY", if it is known. */
  city_state: string;
  professions: Profession[];
}

/** Financial professionals near the member, those with the best reviews first. */
@Component({
  selector: 'professionals-for-me',
  imports: [Avatar, Marketplace, ngRating, pageParts, TouchGestures],
  templateUrl: 'professionals-for-me.html',
  styleUrl: 'professionals-for-me.scss',
})
export class ProfessionalsForMe extends VelmoraPage<ProfessionalsData> {}
