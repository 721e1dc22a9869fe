#pragma once

void RegisterAbilities();
