import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { Plume } from '../../shared/display/plume';
import { ngRating } from '../../shared/display/rating-box/rating-box';
import { VelmoraPage } from '../../shared/page/route-page';
import { Marketplace } from './marketplace';

export interface Profession {
  title: string;
  /** Of all of them. */
  address: string;
  people: InstitutionRecord[];
}

export interface ProfessionalsData {
  /** "Albany, NY", where that is known. */
  city_state: string;
  professions: Profession[];
}

/** Who can help with money near the member: the best by what their customers say. */
@Component({
  selector: 'professionals-for-me',
  imports: [Avatar, Marketplace, ngRating, Plume, RouterLink, TouchGestures],
  templateUrl: 'professionals-for-me.html',
  styleUrl: 'professionals-for-me.scss',
})
export class ProfessionalsForMe extends VelmoraPage<ProfessionalsData> {}
