// Code that nearly every page of a member needs. Each file is so small that a request of its own would cost more than
// the file.
import '../shared/data/data-module';
import '../shared/display/icon';
import '../shared/overlay/modal-dialog';
import '../shared/page/current-page';
import '../shared/page/page-frame';
import '../shared/page/route-guard';
import '../shared/page/route-page';
import '../shared/util/quill';
