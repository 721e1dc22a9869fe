#pragma once

void RegisterWidgets(); // see RegisterUi
