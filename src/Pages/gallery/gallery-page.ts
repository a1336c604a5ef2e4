import { Component } from '@angular/core';
import type { Routes } from '@angular/router';
import { pageAddresses } from '../../shared/core/address-kind';
import { PageHead } from '../../shared/page/page-head';

/** What the kit has, and every page of the app. Only the sample build knows it. */
@Component({
  selector: 'gallery-page',
  imports: [PageHead],
  template: `
    <page-head title="Gallery" />
    <div class="qf-main">
      <section class="qf-card">
        <div class="qf-card-head"><h2 id="pages">Pages</h2></div>
        <ul aria-labelledby="pages">
          @for (address of addresses; track address) {
            <li>{{ address }}</li>
          }
        </ul>
      </section>
    </div>
  `,
})
export class GalleryPage {
  protected readonly addresses = pageAddresses();
}

export const RoutePageModule: Routes = [{ path: '', component: GalleryPage }];
