"""Draws all pictures anew:  python3 tools/art"""
import runpy
from pathlib import Path

for script in sorted(Path(__file__).parent.glob("[!_]*.py")):
    runpy.run_path(str(script))
