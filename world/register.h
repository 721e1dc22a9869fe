#pragma once

void RegisterWorld();
