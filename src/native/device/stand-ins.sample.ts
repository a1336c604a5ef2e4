import './browser';
