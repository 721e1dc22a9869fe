#pragma once

void RegisterHud(); // see RegisterUi
