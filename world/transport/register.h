/*
 * Declares the function that registers the transport classes with the engine.
 */
#pragma once

void RegisterTransport();
