/*
 * Declares the call that registers the spider fight's classes.
 */
#pragma once

void RegisterSpider();
