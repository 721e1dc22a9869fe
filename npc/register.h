#pragma once

void RegisterNpcs();
