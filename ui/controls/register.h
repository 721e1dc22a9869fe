#pragma once

void RegisterControls(); // see RegisterUi
